using Halvost.Tests.Home;

namespace Halvost.Tests.Newcomer;

public sealed class CuriousTests(ITestOutputHelper output) : ByHand("curious")
{
    /// <summary>Seconds without anything to touch; cards that turn take 3.6.</summary>
    const double LongestDark = 5;

    /// <summary>Minutes without a reward.</summary>
    const double LongestTask = 20;

    /// <summary>He finds his way through all lessons of that time, though he does and spends by himself what they will ask, and each of his touches counts.</summary>
    [Fact]
    public void WhoFollowsHisNoseIsNeverLeftInTheDark() => Play(12, 0);

    [Theory, InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(5), Trait("Kind", "slow")]
    public void NorIsHeInTheFirstTwoHours(int number) => Play(120, number);

    void Play(int minutes, int number)
    {
        using var game = Start(new(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc), $"curious-{minutes}-{number}");
        // Each is ahead of the cat by other steps; every fourth time by all of them.
        int GetAhead(int lesson) => (number + lesson) % 4 is 3 ? Curious.Everything : new Random(number * 1000 + lesson).Next(10);
        var (events, start, player) = (new EventGroup(), Time.UnscaledNow, new Curious(game) { StepsAhead = GetAhead });
        List<double> rewards = [0];
        var (dark, longest) = ((double?)null, 0.0);
        events.AddListener<GuideStartEvent>(e => output.WriteLine($"{Now(),6:0.0} lesson {e.GuideId}"));
        events.AddListener<GuideOverEvent>(e => output.WriteLine($"{Now(),6:0.0} lesson {e.GuideId} over"));
        events.AddListener<AssignmentComplete>(e =>
        {
            rewards.Add(Now());
            output.WriteLine($"{Now(),6:0.0} task {e.AssignmentId}, stage {DataMgr.PassedMainStage}: {AssignmentMgr.Describe(TableMgr.Tables.TbAssignment.Get(e.AssignmentId))}");
        });
        for (; Now() < minutes; player.Play(0.1))
        {
            dark = IsDark() ? dark ?? Time.UnscaledNow : null;
            var lasts = Time.UnscaledNow - (dark ?? Time.UnscaledNow);
            if (longest <= LongestDark && lasts > LongestDark)
            {
                game.Save("dark");
                output.WriteLine($"{Now(),6:0.0} nothing to touch at step {player.Lessons.Current}, {WindowManager.Stack.LastOrDefault(window => window.IsOpen && window is not UIGuide)?.GetType().Name} on top");
            }
            longest = Math.Max(longest, lasts);
        }
        rewards.Add(Now());
        events.Clear();
        player.Lessons.End();
        output.WriteLine($"{player.Story}, {longest:0.0} s without anything to touch\n{string.Join('\n', player.Lessons.Faults)}\n{FirstMinutesTests.Describe()}");
        Assert.InRange(longest, 0, LongestDark);
        // In two hours he has other things in his head: who minds his tasks plays FirstHoursTests.
        if (minutes < 60) Assert.InRange(rewards.Zip(rewards.Skip(1), (before, next) => next - before).Max(), 0, LongestTask);
        Assert.Empty(player.Lost);
        Assert.Empty(player.Traps);
        Assert.Empty(player.Lessons.Faults);

        double Now() => (Time.UnscaledNow - start) / 60;
    }

    static bool IsDark() => GuideMgr.Inst.IsMainGuiding && UniWindowHelper.GetWindow<UIGuide>() is { IsOpen: true, IsCreated: true, Comps: var guide } &&
        !guide.mUEPShowArea.Node.IsActive && !guide.mUEPStartMaskDragArea.Node.IsActive && !guide.mOBtnDialogMask.Node.IsActive;
}
