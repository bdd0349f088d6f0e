using System.Text.RegularExpressions;
using Cfg.Strategy;

namespace Halvost.Tests.Battle;

/// <summary>
/// What descriptions tell, against the fight. The figures are read out of the text as players see it, in each language: whoever
/// changes a sentence, a row or a rule without the others learns it here. No family helps.
/// </summary>
public sealed partial class WordsTests : IDisposable
{
    const double tick = 1.0 / 60;
    const int Slime = 11, Dryad = 21, Golem = 31, Bird = 41, Bat = 51, Wolf = 81;

    /// <summary>What everybody has of most stats, so that shares can be read from it.</summary>
    const int much = 10_000_000;

    readonly Field field = new(Field.Rows()
        // Every bullet reaches everybody: what scatters can be counted, too.
        .Change<CfgBullet>(b => b with { HitRange = 5000 })
        .Change<CfgSkillStrategy>(s => s with { Effects = [], Relic = [] }).Change<CfgPetStrategy>(s => s with { Effects = [], Relic = [] }), new() { Handlers = [new Referee((_, _) => { })] });
    readonly List<BigInteger> blows = [];

    /// <summary>The skill or relic whose blows are counted.</summary>
    int teller;
    readonly List<string> wrong = [];
    readonly Fate fate = new();
    int deeds;
    Enemy foe = null!;

    static BattleUnitMgr Units => Field.Units;
    static Leader Leader => Units.Leader!;
    static BattleSkillMgr Skills => (BattleSkillMgr)Field.Battle.ServiceMgr.GetService<IBattleSkillHelper>();
    static BattleRelicMgr Relics => (BattleRelicMgr)Field.Battle.ServiceMgr.GetService<IBattleRelicHelper>();
    static BigInteger PetAttack => Units.GetTotalPetAtk(BattleCamp.Player);

    public WordsTests() => field.Hear<BattleUnitCutHpEvent>(e =>
    {
        if (e.DeltaHpInfo.Type is DeltaHpType.Skill or DeltaHpType.Relic && e.DeltaHpInfo.TypeId == teller) blows.Add(-e.DeltaHpInfo.DeltaHp);
    }).Hear<SkillInvokeEvent>(e => deeds += e.Id != -1 ? 1 : 0).Hear<ResetSkillCdEvent>(_ => deeds++);

    public void Dispose()
    {
        L10nHelper.Forced = null;
        field.Dispose();
    }

    /// <summary>Only what is not likelier than that happens; of several things it is the first.</summary>
    sealed class Fate : Random
    {
        public int Luck { get; set; }
        public override int Next(int maxValue) => Math.Min(Luck, maxValue - 1);
        public override int Next(int minValue, int maxValue) => minValue;
    }

    /// <summary>A leader with these pets, and a boss who lives for ever and stays where he is.</summary>
    void Begin(params int[] pets)
    {
        (BattleHelper.Random, fate.Luck) = (fate, 0);
        Field.Battle.EnterCurrentMainStage();
        for (var i = 0; i < pets.Length; i++) Units.SetPet(i, pets[i]);
        Units.CurEnemies.Clear();
        Units.PreEnemies.Clear();
        foe = Units.CreateEnemy<Enemy>(TableMgr.Tables.TbEnemyStats.DataList.First(row => row.IsBoss).Id, TableMgr.Tables.TbUnitStyle.DataList[0].Id, Leader.PosX + 200, 0);
        Units.CurEnemies.Add(foe);
        foreach (var unit in (Unit[])[Leader, .. Units.Pets.OfType<Pet>(), foe])
            foreach (var type in Enum.GetValues<StatsType>())
                unit.SetBaseStats(type, type is StatsType.ATK or StatsType.HP or StatsType.HPR or StatsType.ASPD or StatsType.MS ? much : type == StatsType.AR ? 500 : 0, true);
        foe.SetBaseStats(StatsType.HP, BigInteger.Pow(10, 20), true);
        blows.Clear();
        deeds = 0;
    }

    /// <returns>Seconds until it has come to that.</returns>
    static double Run(double seconds, Func<bool>? until = null)
    {
        var time = 0.0;
        for (; time < seconds && until?.Invoke() != true; time += tick)
        {
            Field.Battle.ServiceMgr.GetService<IBattleBulletHelper>().Update(tick);
            Skills.Update(tick);
            Relics.Update(tick);
        }
        return time;
    }

    // ---- what is told ----

    [GeneratedRegex(@"(\d+(?:\.\d+)?)(%?)")]
    private static partial Regex Figure();

    static string Number(double number) => Math.Round(number, 2).ToString("0.##", CultureInfo.InvariantCulture);
    static string Share(double share) => Number(share * 100) + "%";
    static string Share(BigInteger part, BigInteger whole) => Share((double)part / (double)whole);

    /// <param name="fits">Whether figures and words are what the fight has shown.</param>
    void Tells(object what, Func<string> text, string fight, Func<List<string>, string, bool> fits)
    {
        foreach (var language in L10nHelper.SystemLanguages)
        {
            L10nHelper.Forced = language;
            var words = text();
            List<string> figures = [.. Figure().Matches(words).Select(figure => Number(double.Parse(figure.Groups[1].Value, CultureInfo.InvariantCulture)) + figure.Groups[2].Value)];
            if (!fits(figures, words)) wrong.Add($"{what}: \"{words}\"; the fight: {fight}");
        }
    }

    void Tells(object what, Func<string> text, params string[] shown) =>
        Tells(what, text, string.Join(", ", shown), (figures, _) => figures.Order(StringComparer.Ordinal).SequenceEqual(shown.Order(StringComparer.Ordinal)));

    void AllIsTrue()
    {
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        Assert.Empty(field.Errors);
    }

    // ---- skills ----

    /// <summary>These say "every second", "each" or nothing at all instead of a number.</summary>
    static bool IsCounted(SkillType type) => type is not (SkillType.Blizzard or SkillType.DarkClouds or SkillType.Explosion or SkillType.MeteorShower or SkillType.ThunderstormClouds);

    /// <summary>"6 seconds, 2 times a second" are 12 blows, "3 at once, 12 times" 36; whose attack they are made of is told as well.</summary>
    [Fact]
    public void SkillsStrikeAsOftenAndAsHardAsTheySay()
    {
        var tables = TableMgr.Tables;
        foreach (var row in tables.TbSkill.DataList.Where(row => row.Valid || tables.TbLeader.DataList.Exists(leader => leader.Skill == row.Id) || row.Type == SkillType.Weapon))
        {
            if (row.Type == SkillType.Rage) continue;
            Begin(Slime, Bat);
            teller = row.Id;
            const int level = 7;
            Skills.SetSkill(Leader, 0, row.Id, level, newCd: false);
            Skills.InvokeSkillByIndex(Leader, 0);
            Run(1.3);
            if (row.Type == SkillType.BlockCounter) Units.DoUnitDeltaHp(foe, Leader, new(-1, DeltaHpType.NormalAtk, IsFinal: true, IsAvoid: true));
            Run(40, () => Skills.GetUsingSkills(BattleCamp.Player)[0]!.CanInvoke);
            var (least, isSteady) = (blows.DefaultIfEmpty().Min(), row.Type == SkillType.ThunderstormClouds || blows.Distinct().Count() == 1);
            Tells(row.Type, () => row.GetSkillDesc(level), $"{blows.Count} blows of {Share(least, much)} of his attack, {Share(least, PetAttack)} of his pets'", (figures, words) =>
            {
                var told = figures.Where(figure => !figure.EndsWith('%')).Aggregate(1.0, (all, figure) => all * double.Parse(figure, CultureInfo.InvariantCulture));
                var isOfPets = words.Contains("pet", StringComparison.Ordinal) || words.Contains("伙伴", StringComparison.Ordinal) || words.Contains("펫", StringComparison.Ordinal);
                var isCount = IsCounted(row.Type) ? blows.Count == told : told == 1 && blows.Count > 1;
                return isSteady && isCount && figures.Where(figure => figure.EndsWith('%')).SequenceEqual([Share(least, isOfPets ? PetAttack : much)]);
            });
        }
        AllIsTrue();
    }

    [Fact]
    public void FuryAndShieldsHoldWhatTheySay()
    {
        foreach (var row in TableMgr.Tables.TbSkill.DataList.Where(row => row.Type is SkillType.Rage or SkillType.Shield))
        {
            Begin();
            const int level = 7;
            Skills.SetSkill(Leader, 0, row.Id, level, newCd: false);
            Skills.InvokeSkillByIndex(Leader, 0);
            if (row.Type == SkillType.Rage)
            {
                var more = (double)Leader.GetStatsDeltaValue(StatsType.ASPD) / BattleHelper.One;
                var seconds = Run(30, () => Leader.GetStatsDeltaValue(StatsType.ASPD).IsZero);
                Tells(row.Type, () => row.GetSkillDesc(level), Number(Math.Round(more, 1)), Number(Math.Floor(seconds)));
                continue;
            }
            Run(5, () => Leader.ExtraHp.Sign > 0);
            var (points, lasts) = (Leader.ExtraHp, Run(30, () => Leader.ExtraHp.IsZero));
            Run(60, () => Skills.GetUsingSkills(BattleCamp.Player)[0]!.CanInvoke);
            Skills.InvokeSkillByIndex(Leader, 0);
            Run(5, () => Leader.ExtraHp.Sign > 0);
            Units.DoUnitDeltaHp(foe, Leader, new(-points, DeltaHpType.NormalAtk));
            var (isBroken, back) = (Leader.ExtraHp.IsZero, Run(5, () => Leader.ExtraHp == points));
            Assert.True(isBroken);
            Tells(row.Id, () => row.GetSkillDesc(level), Share(points, much), Number(Math.Round(lasts)), Number(Math.Ceiling(back - tick)));
        }
        AllIsTrue();
    }

    /// <summary>What their descriptions add without a figure: "more when pets are fast".</summary>
    [Theory]
    [InlineData(SkillType.Explosion, StatsType.DS, 2, 1)]
    [InlineData(SkillType.HellSoldier, StatsType.ASPDPet, 1, 5.5)]
    public void LeadersSkillsGrowWithWhatTheyName(SkillType type, StatsType stat, double timesAsMany, double timesAsHard)
    {
        var (many, hard) = Cast(0);
        var (more, harder) = Cast(BattleHelper.One);
        Assert.Equal((timesAsMany, timesAsHard), (more / many, Math.Round(harder / hard, 1)));

        (double Blows, double Damage) Cast(int value)
        {
            Begin(Slime, Bat);
            Leader.SetBaseStats(stat, value, true);
            teller = TableMgr.Tables.TbSkill.DataList.First(row => row.Type == type).Id;
            Skills.SetSkill(Leader, 0, teller, 1, newCd: false);
            Skills.InvokeSkillByIndex(Leader, 0);
            Run(40, () => Skills.GetUsingSkills(BattleCamp.Player)[0]!.CanInvoke);
            return (blows.Count, (double)blows.Max());
        }
    }

    // ---- relics ----

    Action wear = () => { };

    /// <summary>How much more a number is with the relic.</summary>
    double More(Func<double> number)
    {
        var before = number();
        wear();
        return number() - before;
    }

    string MoreOf(Unit unit, StatsType type) => Share(Math.Abs(More(() => (double)unit.GetStats(type) / much)));
    string MoreBlows(Unit unit) => Number(More(() => (double)unit.GetStats(StatsType.ASPD) / BattleHelper.One));

    /// <summary>Of a skill in the first slot.</summary>
    double MoreTime(SkillType type)
    {
        Skills.SetSkill(Leader, 0, (int)type, 1, newCd: false);
        return More(() => Skills.GetUsingSkills(BattleCamp.Player)[0]!.ExtraEffectDuration);
    }

    string MoreFirings(SkillType type) => Number(MoreTime(type) * TableMgr.Tables.TbSkill.Get((int)type).EffectSpeed);

    /// <summary>Seconds to its first deed.</summary>
    string Period()
    {
        wear();
        return Number(Math.Round(Run(60, () => deeds > 0 || blows.Count > 0), 1));
    }

    /// <summary>The fewest pets with which it does that; the last ones leave first.</summary>
    static string Company(Func<bool> works)
    {
        var count = Units.Pets.Count(pet => pet is not null);
        for (; count > 0 && works(); count--) UsingPetChangeEvent.SendEventMessage(count - 1, 0);
        return Number(count + 1);
    }

    /// <summary>How likely it is that something brings about a deed.</summary>
    string Chance(Action trigger)
    {
        wear();
        for (fate.Luck = 0; fate.Luck < BattleHelper.One; fate.Luck += 50)
        {
            deeds = 0;
            var hp = Leader.CurHp = much / 2;
            trigger();
            if (deeds == 0 && Leader.CurHp == hp) break;
        }
        return Share(fate.Luck, BattleHelper.One);
    }

    void Cast(SkillType type)
    {
        Skills.SetSkill(Leader, 1, (int)type, 1, newCd: false);
        Skills.InvokeSkillByIndex(Leader, 1);
    }

    /// <summary>How often something has to happen until it brings about a deed.</summary>
    string Times(Action trigger)
    {
        wear();
        for (var count = 1; ; count++)
        {
            trigger();
            if (deeds > 0 || count == 100) return Number(count);
        }
    }

    /// <summary>How much further a skill is with its cooling.</summary>
    string Sooner(SkillType type, Action trigger)
    {
        wear();
        Skills.SetSkill(Leader, 0, (int)type, 1, newCd: true);
        trigger();
        return Number(Skills.GetUsingSkills(BattleCamp.Player)[0]!.CDTimer);
    }

    /// <summary>Every one of a family strikes, and equally hard.</summary>
    string Volley(int count)
    {
        Run(3, () => blows.Count >= count);
        Run(1);
        Assert.Equal((count, 1), (blows.Count, blows.Distinct().Count()));
        return Share(blows[0], PetAttack);
    }

    static void Shoot(Unit unit) => BattleUnitShootEvent.SendEventMessage(unit);
    void Hurt() => Units.DoUnitDeltaHp(foe, Leader, new(-1));
    static Pet Pet(int place) => Units.Pets[place]!;

    /// <summary>Of health, at which it acts.</summary>
    string Threshold()
    {
        wear();
        for (var percent = 100; ; percent--)
        {
            Leader.CurHp = (BigInteger)much * percent / 100;
            Hurt();
            if (deeds > 0 || percent == 0) return Share(percent / 100.0);
        }
    }

    /// <summary>The highest critical chance of which nothing is left over.</summary>
    string Overflow()
    {
        for (var chance = 100; ; chance += 100)
        {
            Leader.SetBaseStats(StatsType.CHC, chance, true);
            wear();
            if (Leader.GetStats(StatsType.ATK) > much || chance == 20_000) return Share(chance - 100, BattleHelper.One);
        }
    }

    string[] Wounds()
    {
        wear();
        Hurt();
        var first = Leader.GetStats(StatsType.CHD);
        for (var i = 0; i < 100; i++) Hurt();
        return [Share(first, BattleHelper.One), Share(Leader.GetStats(StatsType.CHD), BattleHelper.One)];
    }

    string[] Healing()
    {
        var chance = Chance(() => Shoot(Pet(0)));
        (fate.Luck, Leader.CurHp) = (0, much / 2);
        Shoot(Pet(0));
        return [chance, Share(Leader.CurHp - much / 2, much)];
    }

    [Fact]
    public void RelicsDoWhatTheySay()
    {
        (RelicType Relic, int[] Pets, Func<string[]> Measure)[] cases =
        [
            (RelicType.SlimeMucin, [Slime, Slime + 1, Bat], () => [MoreOf(foe, StatsType.MS), Company(() => foe.GetStats(StatsType.MS) < much)]),
            (RelicType.MessageInABottle, [], () => [Number(MoreTime(SkillType.Battlesphere))]),
            (RelicType.Pottery, [Dryad, Dryad + 1, Bat], () => [Period(), Company(() =>
            {
                deeds = 0;
                Run(20, () => deeds > 0);
                return deeds > 0;
            })]),
            (RelicType.AncientCoins, [], () => [Period()]),
            (RelicType.Topaz, [], () => []),
            (RelicType.Ruby, [Slime, Bat], () =>
            {
                wear();
                var before = Pet(1).GetStats(StatsType.ASPD);
                Cast(SkillType.Rage);
                return [Share(Pet(1).GetStats(StatsType.ASPD) - before, before)];
            }),
            (RelicType.Onyx, [], () => [Threshold()]),
            (RelicType.Opal, [], () => [MoreFirings(SkillType.EggThrow)]),
            (RelicType.SlimeFigurine, [Bat], () => [MoreOf(Pet(0), StatsType.ATK)]),
            (RelicType.SparrowFigurine, [Bird], () => [Times(() => Shoot(Pet(0)))]),
            (RelicType.SnailFigurine, [Golem], () => [MoreBlows(Pet(0))]),
            (RelicType.CatFigurine, [Slime, Bat, Bat + 1], () =>
            {
                wear();
                Cast(SkillType.Rage);
                return [Volley(2)];
            }),
            (RelicType.PileOfCoins, [], () =>
            {
                Skills.SetSkill(Leader, 0, (int)SkillType.MagicCoin, 1, newCd: false);
                var coins = Skills.GetUsingSkills(BattleCamp.Player)[0]!;
                return [Share(More(() => coins.ExtraEffectValue) / BattleHelper.One), Number(coins.ExtraEffectDuration * coins.Cfg.EffectSpeed)];
            }),
            (RelicType.HotSeat, [], () =>
            {
                wear();
                var (before, wait) = (Leader.GetStats(StatsType.ASPD), Run(60, () => Leader.GetStats(StatsType.ASPD) > much));
                return [Number(Math.Round(wait, 1)), Number((double)(Leader.GetStats(StatsType.ASPD) - before) / BattleHelper.One)];
            }),
            (RelicType.ChickenCushion, [Bird], () => [MoreBlows(Pet(0))]),
            (RelicType.RegalPillow, [Bat], () => [Sooner(SkillType.EggThrow, () => Shoot(Pet(0)))]),
            (RelicType.RubyNecklace, [], () => [MoreFirings(SkillType.LightningStrikes)]),
            (RelicType.FriendshipNecklace, [], () => []),
            (RelicType.SacredNecklace, [], () => [MoreOf(Leader, StatsType.HP)]),
            (RelicType.PearlNecklace, [], () => [Number(MoreTime(SkillType.DarkClouds))]),
            (RelicType.SlimeMask, [], () => [MoreOf(Leader, StatsType.HPR)]),
            (RelicType.BirdyMask, [Bird, Bird + 1, Bat], () => [MoreOf(Leader, StatsType.ATK), Company(() => Leader.GetStats(StatsType.ATK) > much)]),
            (RelicType.FolksyMask, [], () => [MoreOf(foe, StatsType.ATK)]),
            (RelicType.KitsuneMask, [], () => [MoreOf(Leader, StatsType.ASPD)]),
            (RelicType.BasicSensesOfScripture, [], () => [Overflow()]),
            (RelicType.ArtOfWar, [], () => [Period()]),
            (RelicType.TrainingManual, [], () => [MoreOf(Leader, StatsType.ATK)]),
            (RelicType.TomeOfDisorder, [], () => [MoreOf(Leader, StatsType.ATK)]),
            (RelicType.StrategyThunder4, [], () => [Sooner(SkillType.DarkClouds, () => Cast(SkillType.LightningStrikes))]),
            (RelicType.StrategyDryad3, [Dryad], Healing),
            (RelicType.StrategyDryad4, [], Wounds),
            (RelicType.StrategyDragon4, [], () => [Chance(() => Shoot(Leader))]),
            (RelicType.StrategyWolf3, [Wolf, Bat, Wolf + 1], () => [Period(), Volley(2)]),
        ];
        Assert.Equal(Enum.GetValues<RelicType>(), cases.Select(c => c.Relic));
        SkillService.Inst.SkillData.SkillsLevel[(int)SkillType.BirdStrike] = 1;
        foreach (var (type, pets, measure) in cases)
        {
            Begin(pets);
            var row = TableMgr.Tables.TbRelic.DataList.First(r => r.Type == type);
            teller = row.Id;
            // Lent ones are always new.
            var level = row.IsLent ? 1 : 7;
            wear = () =>
            {
                if (row.IsLent) Relics.AddExtraRelic(Leader, row.Id);
                else Relics.SetRelic(Leader, (int)row.Class, row.Id, level);
            };
            Tells(type, () => string.Format(CultureInfo.InvariantCulture, L10nHelper.Text(row.Desc), [.. RelicNumbers.Figures(row, level)]), measure());
        }
        AllIsTrue();
    }

    // ---- elsewhere ----

    [Fact]
    public void RulesPerksAndAbilitiesTellTheirFigures()
    {
        var tables = TableMgr.Tables;
        Tells("research with the card", () => L10nHelper.Text(5022120), Share(1 - ResearchTime.Shortened(10_000, true) / 10_000.0));
        Tells("harvest with a guard", () => L10nHelper.Text(tables.TbProps.Get(PropsType.FarmVipGuard, 0)!.Desc), Share(tables.TbCommon.Data.FarmVipGuard, BattleHelper.One));
        foreach (var ability in tables.TbMarketAbility.DataList)
            Tells(ability.Id, () => MarketAbilityComps.GetDesc(ability), ability.Type switch
            {
                MarketAbility.PriceRatio => [Share(ability.Param, BattleHelper.One)],
                MarketAbility.CreateCutTime => [Number(ability.Param / (double)BattleHelper.One)],
                _ => [],
            });
        foreach (var row in TableMgr.Tables.TbDungeonEffect.DataList)
            Tells(row.Id, () => StageEffectComps.Describe(row),
                [.. ((List<StageStatsAdd>[])[row.AttackerEffects, row.EnemyEffects]).SelectMany(changes => changes).SelectMany(change =>
                    (string[])[Share(BigInteger.Abs(change.Value), BattleHelper.One), .. change.Delay > 0 ? [Number(change.Delay)] : Array.Empty<string>()])]);
        AllIsTrue();
    }
}
