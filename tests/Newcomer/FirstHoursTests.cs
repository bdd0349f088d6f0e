using Halvost.Tests.Activities;

namespace Halvost.Tests.Newcomer;

/// <summary>Three hours without a pause of somebody who knows and uses everything: when does what come?</summary>
public sealed class FirstHoursTests(ITestOutputHelper output)
{
    /// <summary>Minutes.</summary>
    const double Length = 180, Beginning = 10, LongestTask = 20, ThirdHour = 120, LongestLaterTask = 45, Quarter = 15;

    /// <summary>So what fails here once can be played again.</summary>
    [Fact]
    public void OneSeedIsOneGame()
    {
        Assert.Equal(Play(), Play());

        static List<string> Play()
        {
            using var field = Start(1);
            var (player, hand, seen) = (new FreePlayer(field), new IdlePlayer(usesAuto: true), new List<string>());
            for (var i = 0; i < 60; i++)
            {
                player.PlayOn(hand, 3);
                seen.Add($"{Time.Frame}: {DataMgr.Inst.UIGoldNum} gold, enemies at {string.Join(' ', Field.Units.CurEnemies.Select(enemy => enemy.PosX))}");
            }
            return seen;
        }
    }

    static Field Start(int seed) => new(options: new() { Seed = seed }, start: new DateTime(2026, 5, 4, 0, 0, 0, DateTimeKind.Utc)) { FrameTime = 1.0 / 15 };

    [Theory, InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(5), Trait("Kind", "slow")]
    public void NewThingsComeOneOrTwoAtATimeAndNoTaskStandsStill(int seed)
    {
        using var field = Start(seed);
        var start = Time.UnscaledNow;
        List<(double Minute, SystemUnLockType What)> news = [];
        List<(double Minute, int Task)> tasks = [(0, 0)];
        field.Hear<SystemUnLockChange>(e =>
        {
            news.Add((Now(), e.SystemUnLockType));
            output.WriteLine($"{Now(),6:0.0} {e.SystemUnLockType}, after stage {DataMgr.PassedMainStage}");
        });
        field.Hear<AssignmentComplete>(e => tasks.Add((Now(), e.AssignmentId)));
        var (player, hand) = (new FreePlayer(field), new IdlePlayer(usesAuto: true));
        while (Now() < Length) player.PlayOn(hand, 120);
        tasks.Add((Now(), AssignmentService.Inst.AssignmentData.CurId));

        var longest = tasks.Zip(tasks.Skip(1), (before, task) => (Minutes: task.Minute - before.Minute, task.Task, At: before.Minute)).OrderByDescending(task => task.Minutes).Take(5).ToList();
        output.WriteLine($"stage {DataMgr.PassedMainStage}, task {tasks[^1].Task}");
        foreach (var (minutes, id, at) in longest)
            output.WriteLine($"task {id} for {minutes:0} minutes from {at:0} on: {AssignmentMgr.Describe(TableMgr.Tables.TbAssignment.Get(id))}");
        Assert.DoesNotContain(longest, task => task.Minutes > (task.At < ThirdHour ? LongestTask : LongestLaterTask));
        var late = news.Where(one => one.Minute > Beginning).GroupBy(one => Math.Round(one.Minute, 1)).Select(some => some.Select(one => one.What).ToList()).ToList();
        Assert.DoesNotContain(late, some => some.Count > 2);
        for (var quarter = 0; quarter < 4; quarter++) Assert.Contains(news, one => (int)(one.Minute / Quarter) == quarter);
        Assert.Contains(news, one => one.What == SystemUnLockType.GameMarket && one.Minute > ThirdHour);

        double Now() => (Time.UnscaledNow - start) / 60;
    }
}
