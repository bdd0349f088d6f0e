using Halvost.Tests.Activities;

namespace Halvost.Tests.Newcomer;

/// <summary>Three and a half hours without a pause of somebody who knows and uses everything: when does what come?</summary>
public sealed class FirstHoursTests(ITestOutputHelper output)
{
    // Minutes. Fights are luck, and after two hours one player is half an hour ahead of another: limits leave room for that.
    const double Length = 210, Beginning = 10, Quarter = 15, MarketFrom = 90;

    /// <summary>How long a main task may stand that begins then. A stage takes ten minutes in the first hour, and in the fourth an hour.</summary>
    static double LongestTask(double minute) => 12 + minute * minute / 300;

    static Field Start(int seed) => new(options: new() { Seed = seed }, start: new DateTime(2026, 5, 4, 0, 0, 0, DateTimeKind.Utc)) { FrameTime = 1.0 / 15 };

    [Theory, InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(5), Trait("Kind", "slow")]
    public void NewThingsComeOneOrTwoAtATimeAndNoTaskStandsStill(int seed)
    {
        using var field = Start(seed);
        var start = Time.UnscaledNow;
        List<(double Minute, int Stage, SystemUnLockType What)> news = [];
        List<(double Minute, int Task)> tasks = [(0, 0)];
        field.Hear<SystemUnLockChange>(e =>
        {
            news.Add((Now(), DataMgr.PassedMainStage, e.SystemUnLockType));
            output.WriteLine($"{Now(),6:0.0} {e.SystemUnLockType}, after stage {DataMgr.PassedMainStage}");
        });
        field.Hear<AssignmentComplete>(e => tasks.Add((Now(), e.AssignmentId)));
        var (player, hand) = (new FreePlayer(field), new IdlePlayer(usesAuto: true));
        while (Now() < Length) player.PlayOn(hand, 120);
        tasks.Add((Now(), AssignmentService.Inst.AssignmentData.CurId));

        var stood = tasks.Zip(tasks.Skip(1), (before, task) => (Minutes: task.Minute - before.Minute, task.Task, At: before.Minute)).OrderByDescending(task => task.Minutes / LongestTask(task.At)).ToList();
        output.WriteLine($"stage {DataMgr.PassedMainStage}, task {tasks[^1].Task}");
        foreach (var (minutes, id, at) in stood.Take(5))
            output.WriteLine($"task {id} for {minutes:0} of {LongestTask(at):0} minutes from {at:0} on: {AssignmentMgr.Describe(TableMgr.Tables.TbAssignment.Get(id))}");
        Assert.DoesNotContain(stood, task => task.Minutes > LongestTask(task.At));
        Assert.DoesNotContain(news.Where(one => one.Minute > Beginning).GroupBy(one => one.Stage), some => some.Count() > 2);
        for (var quarter = 0; quarter < 4; quarter++) Assert.Contains(news, one => (int)(one.Minute / Quarter) == quarter);
        Assert.Contains(news, one => one.What == SystemUnLockType.GameMarket && one.Minute > MarketFrom);

        double Now() => (Time.UnscaledNow - start) / 60;
    }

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
}
