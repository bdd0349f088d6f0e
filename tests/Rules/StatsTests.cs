using Cfg.Pet;

namespace Halvost.Tests.Rules;

public class StatsTests
{
    [Fact]
    public void SourcesAddUpBeforeTheRatioIsTaken()
    {
        Use(new TableRows().Add(new CfgStats { StatsType = StatsType.ATK, Default = 100 }));
        var stats = new StatsModel();
        Assert.Equal(100, stats.FinalValue(StatsType.ATK));
        stats[StatsSystem.Skills].Add(StatsType.ATK, 50, isRatio: false);
        stats[StatsSystem.Skills].Add(StatsType.ATK, 2500, isRatio: true);
        Assert.Equal(187, stats.FinalValue(StatsType.ATK));
        stats[StatsSystem.Blessing].Add(StatsType.ATK, 10, isRatio: false);
        stats[StatsSystem.Blessing].Add(StatsType.ATK, 3333, isRatio: true);
        Assert.Equal((253, 187), (stats.FinalValue(StatsType.ATK), stats.FinalValue(StatsType.ATK, StatsSystem.Blessing)));
    }

    [Theory]
    [InlineData(1000, 500, 10000, 0, 0, 0, 0, "30000")]
    [InlineData(1, 0, 1, 0, 0, 0, 0, "0")]
    [InlineData(1000, 0, 20000, 5000, 20000, 1000, 0, "88000")]
    public void FightPowerKeepsItsScales(int atk, int hp, int aspd, int chc, int chd, int ds, int ts, string power) =>
        Assert.Equal(BigInteger.Parse(power), StatsModel.FightPower(atk, hp, aspd, chc, chd, ds, ts));

    [Fact]
    public void EveryRecordFeedsItsSource()
    {
        Use(new TableRows()
            .Add(new CfgStats { StatsType = StatsType.ATK, Default = 100 })
            .Add(new CfgSkill { Id = 1, OwnedEffect = new() { Base = 100, Delta = 10 }, StrategyType = SkillStrategy.Sustained, StrategyNum = 2 })
            .Add(new Cfg.Strategy.CfgSkillStrategy { Type = SkillStrategy.Sustained, Effects = [[Flat(1)], [Flat(10)], [Flat(100)]] })
            .Add(new CfgPet { Id = 1, OwnedEffect = new() { Base = 7 } })
            .Add(new CfgLeader { Id = 3, Effects = [Flat(5), Flat(50), Flat(500)], StarStats = new() { Type = StatsType.ATK, Value = new() { Base = 1000, Delta = 1000 } } })
            .Add(new Cfg.ReSearch.CfgReSearch { Id = 1, Type = StatsType.ATK, MaxLevel = 2, Improvement = new() { Base = 3 } },
                new Cfg.ReSearch.CfgReSearch { Id = 2, Type = StatsType.ATK, MaxLevel = 2, Improvement = new() { Base = 4 }, Condition = [1] })
            .Add(new CfgSystemUnLock { Id = 1, Type = SystemUnLockType.Research })
            .Add(new CfgCommon { LeaderEffectUnlockLevels = [1, 10, 20] }));
        var data = new S2CServerLogin
        {
            SkillData = new() { SkillsLevel = { [1] = 3, [99] = 1 }, UsingSkillIds = { 0, 1, 99 } },
            PetData = new() { PetsLevel = { [1] = 5 } },
            RoleData = new() { UsingRoleId = 3, RolesDetail = { [3] = new() { Level = 10, Star = 2 } } },
            ReSearchData = new() { ReSearchData_ = { [1] = 1, [2] = 1 } },
        };
        var stats = PlayerStats.Of(data, now: 0);
        Assert.Equal(120, stats[StatsSystem.Skills].Get(StatsType.ATK, isRatio: true));
        Assert.Equal(11, stats[StatsSystem.SkillStrategy].Get(StatsType.ATK, isRatio: false));
        Assert.Equal(7, stats[StatsSystem.Pets].Get(StatsType.HP, isRatio: true));
        Assert.Equal(2055, stats[StatsSystem.Roles].Get(StatsType.ATK, isRatio: false));
        // The second research waits for the first to be complete.
        Assert.Equal(3, stats[StatsSystem.Research].Get(StatsType.ATK, isRatio: false));
        data.ReSearchData.ReSearchData_[1] = 2;
        Assert.Equal(7, PlayerStats.Of(data, 0)[StatsSystem.Research].Get(StatsType.ATK, isRatio: false));

        static StatsAdd Flat(int value) => new() { Type = StatsType.ATK, Value = value };
    }

    [Theory]
    [InlineData(12000, 5, 6)]
    [InlineData(12500, 7, 8)]
    [InlineData(0, 5, 5)]
    [InlineData(-10, 5, 5)]
    public void OreIsPaidToTheLastPiece(int bonus, int found, int paid) => Assert.Equal(paid, MineBonus.Ore(found, bonus));

    [Theory]
    [InlineData(20000, 300)]
    [InlineData(15000, 400)]
    [InlineData(0, 600)]
    public void PickaxesRecoverFaster(int bonus, int seconds) => Assert.Equal(seconds, MineBonus.PickaxeTime(600, bonus));

    static void Use(TableRows rows) => TableMgr.Use(rows.ToTables());
}
