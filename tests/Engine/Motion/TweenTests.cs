namespace Halvost.Tests.Engine;

public class TweenTests
{
    readonly Node node = new("node");
    readonly List<string> told = [];

    public TweenTests() => GameEngine.Reset();

    static void Run(double seconds, double step = 1 / 60.0)
    {
        for (var n = (int)Math.Round(seconds / step); n > 0; n--) GameEngine.Step(step);
    }

    Tween Tell(Tween t, string name) => t.OnStart(() => told.Add(name + " start")).OnComplete(() => told.Add(name + " complete")).OnKill(() => told.Add(name + " kill"));

    [Fact]
    public void ValuesMoveFromWhereTheyAreAndEndExactly()
    {
        node.LocalScale = new(0.7f);
        var t = node.DoScale(1, 0.25).SetEase(Ease.OutBack);
        Run(0.2);
        Assert.True(node.LocalScale.X > 1);
        Run(0.05);
        Assert.Equal(Vector2.One, node.LocalScale);
        Assert.False(t.IsAlive);

        node.DoRotate(-720, 1).SetEase(Ease.Linear);
        node.DoAnchorPosX(100, 1).SetDelay(0.5).SetEase(Ease.Linear);
        node.DoAnchorPosY(50, 1);
        Run(1);
        Assert.Equal(-720, node.Rotation);
        Assert.Equal(50, node.AnchoredPosition.X, 0.01);
        Assert.Equal(50, node.AnchoredPosition.Y);
    }

    [Fact]
    public void KillingAndCompletingTellDifferentCallbacks()
    {
        Tell(node.DoScale(2, 1), "a");
        Run(0.5);
        Assert.Equal(1, Tween.Kill(node));
        Assert.NotEqual(2, node.LocalScale.X);
        Tell(node.DoScale(2, 1), "b");
        Assert.Equal(1, Tween.Kill(node, complete: true));
        Assert.Equal(2, node.LocalScale.X);
        Assert.Equal(["a start", "a kill", "b start", "b complete", "b kill"], told);
        Assert.Equal(0, Tween.Kill(node));
    }

    [Fact]
    public void ADelayedCallIsAliveDuringItselfAndMayBeginItsSuccessor()
    {
        var rounds = 0;
        void Again()
        {
            rounds++;
            Assert.True(Tween.IsTweening("clock"));
            Assert.Equal(1, Tween.Kill("clock"));
            if (rounds < 3) Tween.DelayedCall(1, Again).SetId("clo" + "ck");
        }
        Tween.DelayedCall(1, Again).SetId("clock");
        Run(1);
        Assert.Equal(1, rounds);
        Assert.True(Tween.IsTweening("clock"));
        Run(3);
        Assert.Equal(3, rounds);
        Assert.False(Tween.IsTweening("clock"));

        var ran = false;
        Tween.DelayedCall(0, () => { ran = true; Tween.DelayedCall(0, () => told.Add("inner")); Assert.Empty(told); });
        Assert.False(ran);
        Run(1 / 60.0);
        Assert.True(ran);
        Assert.Empty(told);
        Run(1 / 60.0);
        Assert.Single(told);
    }

    [Fact]
    public void IdsAreObjectsTextsOrObjectsWithANumber()
    {
        for (var i = 0; i < 4; i++) Tween.DelayedCall(5, () => { }).SetId(node, i % 2);
        Tween.DelayedCall(5, () => { }).SetId("other");
        Assert.Equal(2, Tween.Kill(node, 1));
        Assert.True(Tween.IsTweening(node, 0));
        Assert.False(Tween.IsTweening(node, 1));
        Assert.Equal(2, Tween.Pause(node));
        Run(6);
        Assert.Equal(2, Tween.Play(node));
        Assert.Equal(0, Tween.Count("other"));
        Run(6);
        Assert.Equal(0, Tween.Count(node));
    }

    [Fact]
    public void AKeptTweenTakesNewEndsAndRestarts()
    {
        var value = 0f;
        var t = Tell(Tween.Values(0f, 1f, 0.2, v => value = v).SetEase(Ease.Linear).SetKeep(), "bar");
        Run(0.5);
        Assert.True(t is { IsAlive: true, IsPlaying: false, IsComplete: true });
        t.ChangeValues(1f, 0f).Restart();
        Run(0.1);
        Assert.Equal(0.5f, value, 0.01f);
        Run(0.2);
        Assert.Equal(0, value);
        t.PlayBackwards();
        Run(0.3);
        Assert.Equal(1, value);
        t.Kill();
        Assert.Equal(["bar start", "bar complete", "bar complete", "bar kill"], told);
    }

    [Fact]
    public void TweensRunOnWhileTheirTargetIsHiddenAndEndQuietlyWithIt()
    {
        node.SetActive(false);
        Tell(node.DoScale(3, 1), "a");
        Run(0.5);
        Assert.True(node.LocalScale.X > 1.5);
        node.Destroy();
        Run(1);
        Assert.Equal(["a start", "a kill"], told);
        Assert.False(Tween.IsTweening(node));
    }

    [Fact]
    public void WholeNumbersAreToldOnceAndRealTimeRunsOn()
    {
        var heard = new List<long>();
        Tween.Countdown(3, heard.Add).SetUpdate(true);
        var scaled = Tween.DelayedCall(1, () => told.Add("late"));
        Time.Scale = 0;
        Run(4);
        Assert.Equal([3, 2, 1, 0], heard);
        Assert.True(scaled.IsAlive);
        Time.Scale = 2;
        Run(0.5);
        Assert.Equal(["late"], told);
    }

    [Fact]
    public void ACountdownOfDaysStaysExact()
    {
        const long days = 3 * 86400;
        var left = 0L;
        var ended = -1.0;
        Tween.Countdown(days, v => left = v).OnComplete(() => ended = Time.Now);
        var ticks = 0;
        Tween.DelayedCall(1, () => ticks++).SetLoops(-1).SetId("tick");
        Run(86400, 0.1);
        Assert.Equal(2 * 86400, left);
        Assert.Equal(86400, ticks);
        Run(2 * 86400, 0.1);
        Assert.Equal(days, ended, 0.2);
    }

    [Fact]
    public void LoopsRestartOrGoBackAndForth()
    {
        var steps = 0;
        node.DoAnchorPosX(10, 1).SetEase(Ease.Linear).SetLoops(3, backAndForth: true).OnStepComplete(() => steps++);
        Run(1.5);
        Assert.Equal(5, node.AnchoredPosition.X, 0.01);
        Run(1);
        Assert.Equal(5, node.AnchoredPosition.X, 0.01);
        Run(1);
        Assert.Equal(10, node.AnchoredPosition.X);
        Assert.Equal(3, steps);
    }

    [Fact]
    public void ASequenceRunsItsPartsInOrderWhateverTheFrames()
    {
        foreach (var step in new[] { 0.25, 0.05, 1 / 60.0 })
        {
            told.Clear();
            node.AnchoredPosition = default;
            node.LocalScale = Vector2.One;
            Sequence.Create().Append(Tell(node.DoAnchorPosX(10, 0.5), "a")).AppendCallback(() => told.Add("call"))
                .Append(Tell(node.DoAnchorPosX(0, 0.25), "b")).Join(node.DoScale(2, 0.5)).AppendInterval(0.25).SetId("s")
                .SetLoops(2).OnComplete(() => told.Add("end"));
            Run(0.5, step);
            Assert.Equal(10, node.AnchoredPosition.X, 0.001);
            Run(0.5, step);
            Assert.Equal((0f, 2f), (node.AnchoredPosition.X, node.LocalScale.X));
            Assert.Equal(["a start", "a complete", "call", "b start", "b complete"], told);
            Run(0.5, step);
            Assert.Equal(1, node.LocalScale.X, 0.3);
            Run(2, step);
            Assert.Equal(["a complete", "call", "b complete", "end"], told.Skip(5).Take(4));
            Assert.Equal(0, Tween.Count("s") + Tween.Count(node));
        }
    }

    [Fact]
    public void PunchesShakesAndPathsComeHome()
    {
        var far = 0f;
        node.DoPunchScale(new Vector2(0.3f), 0.3, 1).OnUpdate(() => far = Math.Max(far, node.LocalScale.X));
        node.DoShakePosition(0.15, new(0.1f), 22);
        Run(0.4);
        Assert.True(far > 1.25f);
        Assert.Equal((Vector2.One, Vector2.Zero), (node.LocalScale, node.LocalPosition));
        node.DoPath([new(0, 0), new(5, 2), new(10, 0)], 1).SetEase(Ease.Linear);
        Run(0.5);
        Assert.Equal(5, node.WorldPosition.X, 0.1);
        Assert.Equal(2, node.WorldPosition.Y, 0.1);
        Run(0.5);
        Assert.Equal(new Vector2(10, 0), node.WorldPosition);
    }

    [Fact]
    public void WhatIsStruckAgainWhileItSwingsComesHomeToo()
    {
        for (var i = 0; i < 3; i++)
        {
            node.DoPunchScale(0.2f, 0.3, 4);
            node.DoShakePosition(0.3, new(9), 14);
            Run(0.1);
        }
        Run(0.3);
        Assert.Equal((Vector2.One, Vector2.Zero), (node.LocalScale, node.LocalPosition));
    }

    [Fact]
    public void RunningTweensAllocateNothing()
    {
        for (var i = 0; i < 200; i++) new Node("n").DoAnchorPos(new(i, 5), 0.3 + i * 0.01).SetLoops(-1, true);
        void Churn()
        {
            for (var i = 0; i < 60; i++)
            {
                node.DoScale(i % 2 == 0 ? 1.2f : 1, 0.05).SetId(node, i % 3);
                GameEngine.Step(1 / 60.0);
            }
        }
        Churn();
        Churn();
        Assert.Equal(0, Garbage.Of(Churn));
    }

    [Fact]
    public void AFaultInASetterEndsThatTweenAlone()
    {
        Tween.Values(0f, 1f, 1, _ => throw new InvalidOperationException("broken"));
        node.DoScale(2, 0.1);
        Run(0.2);
        Assert.Equal(2, node.LocalScale.X);
        Assert.Equal(1, Log.Count(LogLevel.Exception));
    }
}
