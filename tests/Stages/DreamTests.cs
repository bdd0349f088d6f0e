namespace Halvost.Tests.Stages;

/// <summary>The dungeon that is fought for damage.</summary>
public sealed class DreamTests
{
    const int MoreFoesHealth = 7;

    /// <summary>A boss who has 500 hit points at first, then 1000, then 1500, and so on beyond them.</summary>
    static TableRows ThreeLives()
    {
        var rows = Field.Rows();
        var lives = rows.ToTables().TbTraitStage.Data.StatsIds.Take(3).ToList();
        return rows.Change<CfgTraitStage>(dream => dream with { StatsIds = lives }).Change<CfgEnemyStats>(row => lives.IndexOf(row.Id) is >= 0 and var life
            ? row with { Stats = [.. row.Stats.Select(stat => stat.Type == StatsType.HP ? stat with { Value = 500 * (life + 1) } : stat.Type == StatsType.ATK ? stat with { Value = 0 } : stat)] } : row);
    }

    static Enemy Boss => Field.Units.CurEnemies[0];

    static void Strike(BigInteger damage) => Field.Units.DoUnitDeltaHp(Field.Units.Leader!, Boss, new(-damage, DeltaHpType.NormalAtk, IsFinal: true));

    static Visit Begin(Action<Player>? change = null, bool hasWire = false, params int[] effects)
    {
        var visit = new Visit(61, 1, change, hasWire, ThreeLives()).Enter(StageType.Trait, 1, effects);
        Field.Units.Leader!.ShootPause = true;
        return visit;
    }

    [Theory]
    [InlineData(0, "300 1900", 2, 800, 1500)]
    [InlineData(MoreFoesHealth, "630", 1, 1170, 1200)]
    // Lives four and five have twice and three times what the third has.
    [InlineData(0, "3000 3001", 4, 4499, 4500)]
    [InlineData(0, "6001", 4, 4499, 4500)]
    [InlineData(0, "500 1000 1500", 3, 3000, 3000)]
    public void TheBossRisesAgainAndAllDamageCounts(int rule, string blows, int level, int left, int of)
    {
        using var visit = Begin(effects: rule == 0 ? [] : [rule]);
        var all = 0;
        foreach (var blow in blows.Split(' ').Select(blow => int.Parse(blow, CultureInfo.InvariantCulture)))
        {
            Strike(blow);
            all += blow;
        }
        Assert.Equal((left, of, level, false), ((int)Boss.CurHp, Boss.GetStatsInt(StatsType.HP), Field.Battle.Data.CurStageWaveIndex, Boss.CurAnimType.HasFlag(UnitAnim.AnimType.die)));
        var end = visit.End();
        Assert.Equal((true, level, all), (end.Won, end.StageId, (int)end.TraitDamage));
        Assert.Equal((level, all), (StageService.Inst.GetMaxStageId(StageType.Trait, -1), (int)DataMgr.Inst.Data.MaxTraitDamage));
        Assert.Empty(visit.Field.Errors);
    }

    [Theory]
    [InlineData("time", true)]
    [InlineData("falls", true)]
    [InlineData("leaves", false)]
    [InlineData("logs in anew", false)]
    public void WhoSeesItThroughIsRewardedAndWhoGivesUpPaysNothing(string how, bool isPaid)
    {
        using var visit = Begin(player => player.Data.StageData.MaxPassedStageIds[(int)StageType.Trait] = 1);
        Strike(100);
        if (how == "falls") Field.Units.DoUnitDeltaHp(Field.Units.Leader!, Field.Units.Leader!, new(-2 * Visit.Mighty, IsFinal: true));
        else if (how == "leaves") QuitDungeonEvent.SendEventMessage();
        else if (how == "logs in anew") visit.Field.LogIn();
        var end = visit.End();
        visit.Field.Until(() => Field.Battle.Stage is MainStage);
        visit.Field.Step(120);
        Assert.Equal((1, isPaid, isPaid ? 0 : 1), (visit.Ends.Count, end.Won, StageService.Inst.GetDailyFreeNum(StageType.Trait)));
        // Level 0 is paid like the first, and takes nothing from the record.
        var flowers = isPaid ? 14 : 0;
        Assert.Equal(($"FlowerUncommon {flowers}", $"FlowerUncommon {flowers}"), visit.Count(PropsType.FlowerUncommon));
        Assert.Equal((1, isPaid ? "100" : "0", 62), (StageService.Inst.GetMaxStageId(StageType.Trait, 0), StageService.Inst.StageData.TraitStageMaxDamage, Field.Battle.Data.CurStageId));
        Assert.Equal(isPaid ? 100 : 0, Contests.ScoreOf(visit.Player, Contests.Running(visit.Field.World, visit.Player.ServerId, RankActivity.TraitDamageRank)!.Value));
    }

    /// <summary>What is lost on its way is asked for again.</summary>
    [Theory]
    [InlineData(Msg.C2SSettleDungeon)]
    [InlineData(Msg.S2CSettleDungeon)]
    public void ALostSettlementNeitherCostsNorBringsAnythingTwice(Msg lost)
    {
        using var visit = Begin(hasWire: true);
        Strike(600);
        var isCut = false;
        visit.Field.Wire!.Rule = frame =>
        {
            if (isCut || frame.Id != lost) visit.Field.Wire.Forward(frame);
            else
            {
                isCut = true;
                visit.Field.Wire.Cut();
            }
        };
        Assert.True(visit.End().Won);
        visit.Field.Until(() => visit.Field.IsOnline && Field.Battle.Stage is MainStage);
        visit.Field.Step(300);
        Assert.Equal((true, 1, 1, 0), (isCut, visit.Ends.Count, StageService.Inst.GetMaxStageId(StageType.Trait, 0), StageService.Inst.GetDailyFreeNum(StageType.Trait)));
        Assert.Equal(("FlowerUncommon 14", "FlowerUncommon 14"), visit.Count(PropsType.FlowerUncommon));
    }

    [Fact]
    public void ChestsTurnIntoRewards()
    {
        using var visit = new Visit(61, 1);
        new Node("camera").Add(new Camera());
        PropsType[] items = [PropsType.FlowerUncommon, PropsType.FlowerMythic, PropsType.Gold, PropsType.FlowerEpic, PropsType.Gem];
        UniWindowHelper.OpenWindowAsync(new UITraitSettlement.Args(12, items.Select(type => Bag.Delta(Bag.IdOf(type), 5)).ToList(), 100));
        visit.Field.Until(() => UniWindowHelper.GetWindow<UITraitSettlement>() is { IsCreated: true });
        var (comps, counts) = (UniWindowHelper.GetWindow<UITraitSettlement>()!.Comps, new List<string>());
        while (!comps.mTransresultRoot.ActiveSelf)
        {
            visit.Field.Step();
            if (counts.LastOrDefault() != comps.mTmpTraitMaxStage.Value) counts.Add(comps.mTmpTraitMaxStage.Value);
        }
        Assert.Equal(["12", "9", "6", "3", "0"], counts);
        visit.Field.Until(() => !comps.mTransDisableTouch.ActiveSelf);
    }

    [Fact]
    public void AVeryLongLogKeepsTheDamage()
    {
        using var visit = Begin();
        // To the world he is as strong as that.
        visit.Field.World.Do(visit.Player, call => call.World.Population.Arm(call.Player, 100));
        BigInteger all = 0;
        // Each blow fells him.
        for (var i = 0; i < 3000; i++)
        {
            all += Boss.CurHp;
            Strike(Boss.CurHp);
        }
        Assert.Equal((true, 3000, all), (visit.End().Won, StageService.Inst.GetMaxStageId(StageType.Trait, 0), DataMgr.Inst.Data.MaxTraitDamage));
        Assert.Empty(visit.Field.Errors);
    }

    [Fact]
    public void TheServerRefusesWhatDoesNotHold()
    {
        using var visit = new Visit(61, 1, player => player.Data.StageData.StagePassNumDaily[(int)StageType.Trait] = 1, tables: ThreeLives());
        static void GiveCard(Player player) => player.Data.ShopData.ShopTimes[TableMgr.Tables.TbCommon.Data.MonthCardShopItemId] = int.MaxValue;
        bool Settle(int level, BigInteger damage, bool isSweep = false)
        {
            var request = new C2SSettleDungeon { StageType = (int)StageType.Trait, StageId = level, IsSweep = isSweep };
            request.VerifyDatas.Add(new StageVerifyData
            {
                StageType = (int)StageType.Trait, Records = { new BattleRecord { Target = new() { Type = BattleRoleType.Enemy, NewHp = "1" }, DeltaValue = Bag.Text(-damage) } },
            });
            return visit.Field.Until(NetworkMgr.Inst.Request<S2CSettleDungeon>(request)).Ok;
        }

        Assert.False(Settle(0, 100), "no entry");
        visit.Field.Do(player => player.Bag.Add(PropsType.TraitKey, 9));
        Assert.False(Settle(3, 2999), "more lives than the damage takes");
        Assert.False(Settle(int.MaxValue, 1_000_000), "the same");
        Assert.False(Settle(-1, 100), "no such level");
        Assert.False(Settle(0, BigInteger.Pow(10, 100)), "more than anybody does");
        Assert.False(Settle(0, BigInteger.Pow(10, 2000)), "too long to be read");
        visit.Field.Do(GiveCard);
        visit.Field.Do(player => player.Data.StageData.StagePassNumDaily[(int)StageType.Trait] = 2);
        Assert.False(Settle(0, 0, isSweep: true), "no record");
        Assert.Equal(9, visit.Player.Bag.Count(PropsType.TraitKey));

        Assert.True(Settle(3, 3000));
        Assert.False(Settle(2, 0, isSweep: true), "not the best level");
        visit.Field.Do(player => player.Data.ShopData.ShopTimes.Clear());
        Assert.False(Settle(3, 0, isSweep: true), "no month card");
        visit.Field.Do(GiveCard);
        Assert.True(Settle(3, 9999, isSweep: true));
        var stages = visit.Player.Data.StageData;
        Assert.Equal((7, "3000", 3), (visit.Player.Bag.Count(PropsType.TraitKey), stages.TraitStageMaxDamage, stages.MaxPassedStageIds[(int)StageType.Trait]));
    }

    [Fact]
    public void ADayHasItsOwnRulesForEverybody()
    {
        TableMgr.Use(Field.Rows().ToTables());
        var days = Enumerable.Range(20_000, 60).Select(day => DreamRun.Effects(day)).ToList();
        Assert.All(days, rules => Assert.Equal(2, rules.Distinct().Count()));
        Assert.Equal(10, days.SelectMany(rules => rules).Distinct().Count());
        Assert.Equal(days[7], DreamRun.Effects(20_007));
    }
}
