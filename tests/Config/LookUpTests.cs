using Cfg.Arena;
using Cfg.Equipment;
using Cfg.Flower;
using Cfg.Guild;
using Cfg.Mastery;
using Cfg.Trait;

namespace Halvost.Tests.Config;

public sealed class LookUpTests : IDisposable
{
    public void Dispose() => TableMgr.OnDestroy();

    [Fact]
    public void CurvesRiseInTheirSteps()
    {
        var steps = new GradeValue { Base = 100, Delta = 10, Grade = 5 };
        Assert.Equal([90, 100, 100, 110, 120], new[] { 0, 1, 5, 6, 11 }.Select(steps.GetValue));
        var line = new GradeValueBint { Base = 100, Delta = 10, Grade = 3 };
        Assert.Equal([100, 103, 106, 110], new[] { 1, 2, 3, 4 }.Select(level => (int)line.GetValue(level)));
        var growth = new GradeValueM { BaseM = 100, DeltaM = 1.5f };
        Assert.Equal([0, 100, 150, 225, 338], new[] { 0, 1, 2, 3, 4 }.Select(growth.GetValue));
        Assert.Equal(2, new GradeValueM { BaseM = 2, DeltaM = 1.25f }.GetValue(2));
        Assert.Throws<OverflowException>(() => new GradeValueM { BaseM = long.MaxValue, DeltaM = 2 }.GetValue(2));
    }

    [Fact]
    public void RangesDrawBothEndsButHoldOnlyTheLower()
    {
        var range = new Interval { Min = 3, Max = 5 };
        Assert.Equal([3, 4, 5], Enumerable.Range(0, 500).Select(_ => range.Value).Distinct().Order());
        Assert.All(Enumerable.Range(0, 500), _ => Assert.InRange(range.FloatValue, 3, 6));
        Assert.Equal([false, true, true, false], new[] { 2, 3, 4, 5 }.Select(range.IfInRange));
    }

    [Fact]
    public void TheFirstRowOfAKindIsFound()
    {
        var tables = new TableRows()
            .Add(new CfgProps { Id = 9, Type = PropsType.Skill, Index = 4 }, new CfgProps { Id = 5, Type = PropsType.Skill, Index = 4 }, new CfgProps { Id = 6, Type = PropsType.Gem })
            .Add(new CfgEquipment { Id = 3, Type = EquipmentType.Shield, Level = 5 }, new CfgEquipment { Id = 1, Type = EquipmentType.Shield, Level = 5 })
            .Add(new CfgRelicEnhance { Id = 10, Class = RelicClass.Stone, Level = 3 }, new CfgRelicEnhance { Id = 5, Class = RelicClass.Stone, Level = 3 })
            .Add(new CfgAdConfig { Id = 2, AdType = AdType.Trait }, new CfgAdConfig { Id = 1, AdType = AdType.Trait })
            .Add(new CfgSystemUnLock { Id = 2, Type = SystemUnLockType.Pet }, new CfgSystemUnLock { Id = 1, Type = SystemUnLockType.Pet })
            .Add(new CfgOfflineReward { Id = 10 }, new CfgOfflineReward { Id = 20 })
            .Add(new CfgShardsUpgrade { Id = 1, LevelRange = new() { Min = 1, Max = 10 } }, new CfgShardsUpgrade { Id = 2, LevelRange = new() { Min = 10, Max = 20 } })
            .ToTables();
        TableMgr.Use(tables);
        Assert.Equal(9, tables.TbProps.Get(PropsType.Skill, 4)!.Id);
        Assert.Null(tables.TbProps.Get(PropsType.Skill, 5));
        Assert.Equal([9, 5], tables.TbProps.OfType(PropsType.Skill).Select(row => row.Id));
        Assert.Empty(tables.TbProps.OfType(PropsType.Gold));
        Assert.Equal(3, tables.TbEquipment.Get(EquipmentType.Shield, 5)!.Id);
        Assert.Null(tables.TbEquipment.Get(EquipmentType.Ring, 5));
        Assert.Equal(10, tables.TbRelicEnhance.Get(RelicClass.Stone, 3)!.Id);
        Assert.Null(tables.TbRelicEnhance.Get(RelicClass.Book, 1));
        Assert.Equal(2, tables.TbAdConfig.GetByAdType(AdType.Trait)!.Id);
        Assert.Equal(2, tables.TbSystemUnLock.GetByType(SystemUnLockType.Pet)!.Id);
        Assert.Equal([10, 20, 10], new[] { 10, 11, 21 }.Select(stage => IdleIncome.Of(stage)!.Id));
        Assert.Equal([1, 2, null], new[] { 8, 9, 19 }.Select(level => tables.TbShardsUpgrade.GetByLevel(level)?.Id));
    }

    [Fact]
    public void ExperienceLeadsToLevels()
    {
        var tables = new TableRows()
            .Add(new CfgAdVip { Id = 1, Exp = 5 }, new CfgAdVip { Id = 2, Exp = 10 }, new CfgAdVip { Id = 3 })
            .Add(new CfgShopSummon { Level = 1, Exp = 10 }, new CfgShopSummon { Level = 2, Exp = 20 })
            .Add(new CfgGreenHouseLevel { Level = 1, Exp = 100 }, new CfgGreenHouseLevel { Level = 2, Exp = 200 }, new CfgGreenHouseLevel { Level = 3, Exp = 300 })
            .Add(new CfgGuildLevel { Level = 1, Exp = 100 }, new CfgGuildLevel { Level = 2, Exp = 200 })
            .Add(new CfgPassCard { Level = 1 }, new CfgPassCard { Level = 2, Exp = 10 }, new CfgPassCard { Level = 3, Exp = 10 })
            .Add(new CfgTraitRoll { Id = 1, Exp = 100 }, new CfgTraitRoll { Id = 2, Exp = 200 }, new CfgTraitRoll { Id = 3 })
            .ToTables();
        TableMgr.Use(tables);

        Assert.Equal(["1 0/5 False", "1 4/5 False", "2 0/10 False", "2 9/10 False", "3 0/0 True", "3 0/0 True"], new[] { 0, 4, 5, 14, 15, 99 }.Select(exp =>
        {
            var top = tables.TbAdVip.GetExpAndLv(exp, out var lv, out var current, out var max, out var row);
            Assert.Equal(lv, row!.Id);
            return $"{lv} {current}/{max} {top}";
        }));
        // Without a last row that asks for nothing, the first is shown with what is left.
        Assert.False(tables.TbShopSummon.GetExpAndLv(40, out var level, out var rest, out var need));
        Assert.Equal((1, 10, 10), (level, rest, need));

        Assert.Equal(3, tables.TbGreenHouseLevel.GetByExp(350, out rest).Level);
        Assert.Equal(50, rest);
        Assert.Equal(2, tables.TbGuildLevel.GetByExp(1000, out rest).Level);
        Assert.Equal(900, rest);
        Assert.Equal([1, 1, 2, 3, 3], new[] { 0, 9, 10, 20, 99 }.Select(tables.TbPassCard.GetLevel));
        Assert.Equal([1, 2, 3], new[] { 0, 100, 300 }.Select(experience => TraitGifts.LevelOf(experience).Level));

        var ad = new CfgAdConfig { AdRewards = [new() { Level = 1, Exp = 5 }, new() { Level = 2, Exp = 5 }, new() { Level = 3, Exp = 5 }] };
        Assert.Equal(["1 0 False", "2 0 False", "3 4 False", "3 0 True", "3 0 True"], new[] { 0, 5, 14, 15, 100 }.Select(views =>
        {
            var top = ad.GetLvAndExp(views, out var current, out var reward);
            return $"{reward.Level} {current} {top}";
        }));
    }

    [Fact]
    public void RowsAnswerSmallQuestions()
    {
        Assert.Equal(["6元", "0.99元", "12.5元", "0元"], new[] { 6f, 0.99f, 12.5f, 0f }.Select(price => new CfgShopItem { Price = price }.GetSdkPrice()));
        Assert.EndsWith("icon_Main_Equipments_Necklace/12.png", new CfgEquipment { Type = EquipmentType.Necklace, Icon = 12 }.GetIconPath());
        Assert.Equal([-160, 0, 160, -80, 80, 0], new[] { (3, 1), (3, 2), (3, 3), (2, 1), (2, 2), (1, 1) }
            .Select(at => new CfgMastery { RowNodeCount = at.Item1, Index = at.Item2 }.GetPosX()));
        Assert.Equal([601, 7], new[] { TaskActionType.Dungeon, TaskActionType.ReSearch }
            .Select(action => new CfgAssignmentDay { TaskActionType = action, StageType = StageType.Gem }.GetSaveTaskId()));
        Assert.Equal(3304, TaskActionType.MineTaskStart.GetSaveTaskId(StageType.Trait));
        var score = new CfgRankArenaScore { RankScoreMulti = 10, RankScoreAbsMax = 5, WinRankScore = 20 };
        Assert.Equal([23, 25, 15, 20], new[] { 37, 80, -80, -9 }.Select(above => score.GetWinScore(100, 100 + above)));
        Assert.Equal("{ Count:3,Consume:10,}", new ConsumeValue { Count = 3, Consume = 10 }.ToString());
    }

    [Theory]
    [InlineData(SkillType.Battlesphere, "{0} {1} {2}", "12.34% 3.5 2.3")]
    [InlineData(SkillType.MagicCoin, "{0} {1}", "8 12.34%")]
    [InlineData(SkillType.SummonEvilSpirit, "{0} {1} {2}", "12.34% 2.3 3.5")]
    [InlineData(SkillType.Rage, "{0} {1}", "0.1 3.5")]
    [InlineData(SkillType.WarriorBreaker, "{0}", "{0}")]
    [InlineData(SkillType.HellSoldier, "{0}", "12.34%")]
    public void SkillsDescribeThemselves(SkillType type, string text, string expected)
    {
        var before = TableMgr.GetLanguage;
        TableMgr.GetLanguage = id => id == 7 ? text : null;
        try
        {
            var skill = new CfgSkill { Type = type, Des = 7, EffectValue = new() { Base = 1234 }, Duration = 3.5f, EffectSpeed = 2.3f };
            Assert.Equal(expected, skill.GetSkillDesc(1));
            Assert.Throws<ArgumentOutOfRangeException>(() => (skill with { Type = SkillType.Empy }).GetSkillDesc(1));
        }
        finally
        {
            TableMgr.GetLanguage = before;
        }
    }
}
