namespace Halvost.Tests.Engine;

public sealed class TimerTests : CoreCase
{
    [Theory]
    [InlineData(0, 1, 0, 0, new[] { 60, 120, 180, 240 })]
    [InlineData(0.5, 1, 0, 0, new[] { 89, 149, 209 })]
    [InlineData(0, 1, 3, 0, new[] { 60, 120, 180 })]
    [InlineData(0, 1, 0, 2, new[] { 60, 120 })]
    [InlineData(0, 0, 0, 3, new[] { 1, 2, 3 })]
    public void RepeatTimersFireAtTheExactStep(double delay, double interval, double duration, int maxCount, int[] firings)
    {
        var timer = new RepeatTimer(delay, interval, duration, maxCount);
        var fired = new List<int>();
        for (var step = 1; step <= 250; step++)
        {
            if (timer.Update(Tick))
                fired.Add(step);
            if (maxCount > 0)
                Assert.Equal(maxCount - fired.Count, timer.Remaining);
        }
        Assert.Equal(firings, fired);
        Assert.Equal(duration > 0 || maxCount > 0, timer.IsOver);
    }

    [Fact]
    public void TimersDropWhatALongStepHasBeyondTheInterval()
    {
        var timer = new RepeatTimer(0, 1);
        Assert.True(timer.Update(3.9));
        Assert.False(timer.Update(0.3));
        Assert.False(timer.Update(0.3));
        Assert.Equal(1, timer.Count);
    }

    [Fact]
    public void DurationTimersRunUpToTheStepThatReachesTheirLength()
    {
        var timer = new DurationTimer(2);
        for (var step = 1; step <= 120; step++)
        {
            Assert.True(timer.Update(Tick));
            Assert.Equal(step == 120, timer.IsOver);
        }
        Assert.False(timer.Update(Tick));
        timer.Reset();
        Assert.True(timer.Update(Tick));
        var endless = new DurationTimer(0);
        Assert.True(endless.Update(1e9) && endless.Update(1) && !endless.IsOver);
    }
}
