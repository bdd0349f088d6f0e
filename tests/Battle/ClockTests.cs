namespace Halvost.Tests.Battle;

public sealed class ClockTests
{
    static (BattleUpdater Clock, List<double> Ticks) Start(int rate = 60, double scale = 1)
    {
        var (clock, ticks) = (new BattleUpdater { LogicFrameRate = rate, LogicTimeScale = scale }, new List<double>());
        clock.Init(ticks.Add);
        clock.Update(1.0 / 60);
        ticks.Clear();
        return (clock, ticks);
    }

    [Theory]
    [InlineData(60, 1, 1 / 60.0, 1, 1 / 60.0)]
    [InlineData(60, 2, 1 / 60.0, 2, 1 / 60.0)]
    [InlineData(15, 1, 1 / 60.0, 0.25, 1 / 15.0)]
    [InlineData(60, 1, 0.1, 1, 0.1)]
    [InlineData(60, 2, 0.1, 2, 0.1)]
    public void SpeedGivesMoreTicksNotLongerOnes(int rate, double scale, double frame, double perFrame, double length)
    {
        var (clock, ticks) = Start(rate, scale);
        for (var i = 0; i < 600; i++) clock.Update(frame);
        Assert.InRange(ticks.Count, 600 * perFrame - 2, 600 * perFrame + 2);
        Assert.All(ticks, tick => Assert.Equal(length, tick, 1e-12));
    }

    [Fact]
    public void WeeksLaterItStillTicks()
    {
        var (clock, ticks) = Start();
        clock.Update(30 * 86400);
        ticks.Clear();
        for (var i = 0; i < 60; i++) clock.Update(1.0 / 60);
        Assert.InRange(ticks.Count, 59, 61);
    }

    [Fact]
    public void SwitchedOffItStandsStill()
    {
        var (clock, ticks) = Start();
        clock.LogicUpdating = false;
        clock.Update(5);
        clock.LogicUpdating = true;
        clock.Update(1.0 / 60);
        Assert.Single(ticks);
    }

    [Fact]
    public void AReplacedServiceGivesItsPlaceAway()
    {
        var services = new BattleServiceMgr();
        var (bullets, other, effects) = (new BattleBulletHelper(services), new BattleBulletHelper(services), new BattleEffectHelper(services));
        services.RegisterService<IBattleBulletHelper>(bullets);
        services.RegisterService<IBattleEffectHelper>(effects);
        services.RegisterService<IBattleBulletHelper>(other);
        Assert.Equal([other, effects], services.Services);
        Assert.Same(other, services.GetService<IBattleBulletHelper>());
        Assert.Equal("Service IBattleUnitHelper is not registered", Assert.Throws<InvalidOperationException>(services.GetService<IBattleUnitHelper>).Message);
    }
}
