using System.Diagnostics;

namespace Halvost.Tests.Battle;

/// <summary>A new player plays on and on, by himself and as fast as it goes, against the whole world.</summary>
[Trait("Long", "")]
public sealed class SoakTests(ITestOutputHelper output)
{
    const double minute = 60, hour = 60 * minute;

    [Fact]
    public void TwoHours() => Play(2 * hour);

    /// <summary>Steps of a slow screen: a day must fit into a coffee break.</summary>
    [Fact]
    public void ADay() => Play(24 * hour, helped: true);

    [Fact]
    public void AnHourOnABadLine() => Play(hour, cutsEvery: 20);

    /// <summary>The world pays for what skills, pets and relics have killed as well.</summary>
    [Fact]
    public void AnHourWithHelp() => Play(hour, helped: true);

    static readonly SkillType[] skills = [SkillType.EggThrow, SkillType.MagicCoin, SkillType.Blizzard, SkillType.MeteorSwarm, SkillType.LightningStrikes, SkillType.DarkClouds];

    /// <summary>Three wolves lend a relic, and so do the thunder skills.</summary>
    static readonly int[] pets = [81, 82, 83, 21, 51];

    static readonly RelicType[] relics =
        [RelicType.AncientCoins, RelicType.Topaz, RelicType.CatFigurine, RelicType.RegalPillow, RelicType.FriendshipNecklace, RelicType.FolksyMask, RelicType.ArtOfWar];

    /// <summary>Gives him six skills that are cast by themselves, five pets and seven relics.</summary>
    static void Help(Field field)
    {
        foreach (var (skillData, petData) in (ReadOnlySpan<(SkillData, PetData)>)
                 [(field.Player.Data.SkillData, field.Player.Data.PetData), (SkillService.Inst.SkillData, PetService.Inst.PetData)])
        {
            Use(skillData.UsingSkillIds, skillData.SkillsLevel, [.. skills.Select(type => (int)type)]);
            Use(petData.UsingPetIds, petData.PetsLevel, pets);
            (skillData.SkillSiteCount, petData.PetSiteCount) = (skills.Length, pets.Length);
        }
        for (var i = 0; i < skills.Length; i++) UsingSkillChangeEvent.SendEventMessage(i, (int)skills[i]);
        for (var i = 0; i < pets.Length; i++) UsingPetChangeEvent.SendEventMessage(i, pets[i]);
        foreach (var relic in relics)
        {
            field.Give(PropsType.Relic, 1, IdOf(relic));
            DataMgr.Inst.SetUsingRelicId(IdOf(relic));
        }
        SkillAutoSwitchEvent.SendEventMessage(BattleType.MainLine, BattleCamp.Player, true);

        static int IdOf(RelicType type) => TableMgr.Tables.TbRelic.DataList.First(r => r.Type == type).Id;

        static void Use(IList<int> slots, IDictionary<int, int> levels, int[] ids)
        {
            slots.Clear();
            foreach (var id in ids)
            {
                slots.Add(id);
                levels[id] = 1;
            }
        }
    }

    /// <param name="cutsEvery">Seconds between two lost connections, on average; 0 for a good line.</param>
    void Play(double seconds, double cutsEvery = 0, bool helped = false)
    {
        var random = new Random(7);
        using var field = new Field();
        var (start, clock, bored) = (Time.UnscaledNow, Stopwatch.StartNew(), 0.0);
        int waves = 0, passed = 0, failed = 0, checks = 0;
        void Moved(ref int count)
        {
            count++;
            bored = 0;
        }
        field.Hear<StageWaveClearEvent>(_ => Moved(ref waves)).Hear<StagePassedEvent>(_ => Moved(ref passed)).Hear<StageFailedEvent>(_ => Moved(ref failed));
        var (casts, thrown) = (0, 0);
        field.Hear<BattleSkillInvoked>(_ => casts++).Hear<BattleUnitCutHpEvent>(e => thrown += e.DeltaHpInfo.Type == DeltaHpType.Relic ? 1 : 0);
        if (helped) Help(field);
        var player = new IdlePlayer();
        for (var next = start + minute; Time.UnscaledNow < start + seconds;)
        {
            field.Step();
            player.Update(field.FrameTime);
            bored += field.FrameTime;
            Assert.True(bored < 3 * minute, $"nothing happens any more after {(Time.UnscaledNow - start) / minute:0.0} minutes: {Field.Battle.Data}");
            Assert.Empty(field.Errors);
            if (cutsEvery > 0 && random.NextDouble() < field.FrameTime / cutsEvery && field.IsOnline) field.Player.Link!.Close();
            if (Time.UnscaledNow < next) continue;
            next += minute;
            if (checks % 7 == 6) Trouble(field, checks / 7);
            if (checks++ % 60 == 0) output.WriteLine($"{(Time.UnscaledNow - start) / hour:0.00} h: {Field.Battle.Data}, gold {DataMgr.Inst.UIGoldNum}");
            Compare(field);
        }
        Assert.Equal((helped, helped), (casts > 100, thrown > 100));
        output.WriteLine($"{waves} waves, {passed} stages passed, {failed} failures in {clock.Elapsed.TotalSeconds:0} s");
        Assert.True(passed > 0);
    }

    /// <summary>What happens to a game that runs all day.</summary>
    static void Trouble(Field field, int number)
    {
        switch (number % 6)
        {
            case 0 when field.IsOnline: field.Player.Link!.Close(); break;
            case 1: BattleSpeedChangeEvent.SendEventMessage(number % 12 < 6 ? 2 : 1); break;
            case 2: EcoModeSwitchEvent.SendEventMessage(number % 12 < 6); break;
            case 3: field.FrameTime = number % 12 < 6 ? 0.25 : 1.0 / 60; break;
            case 4: ChallengeBossEvent.SendEventMessage(); break;
            default:
                BattleRunSwitchEvent.SendEventMessage(BattleType.FarmPvp, false);
                field.Step(500);
                BattleRunSwitchEvent.SendEventMessage(BattleType.FarmPvp, true);
                break;
        }
    }

    /// <summary>Holds the battle, lets everything be counted, and looks at both sides.</summary>
    static void Compare(Field field)
    {
        BattleRunSwitchEvent.SendEventMessage(BattleType.MainLine, false);
        // A leader who has just fallen still reports it.
        field.Step((int)(1.5 / field.FrameTime));
        Settle();
        var (data, shown) = (DataMgr.Inst, DataMgr.Inst.UIGoldNum);
        Settle();
        var server = field.Player;
        // A leader who fell just before is reported when he lies, held or not.
        field.Until(() => server.Data.StageData.Equals(StageService.Inst.StageData), 10);
        Assert.Equal(shown, data.UIGoldNum);
        Assert.Equal(server.Bag.Count(PropsType.Gold), data.UIGoldNum);
        foreach (var (type, packet) in server.Data.CombineData.Packets) Assert.Equal(packet.Cells, data.GetCombineCells((EquipmentType)type));
        BattleRunSwitchEvent.SendEventMessage(BattleType.MainLine, true);

        void Settle()
        {
            var at = StageService.Inst.StageData;
            var report = StageService.Inst.RequestMainStageUpdate(StageVerifyType.StageVerifyPreSettle, at.CurMainStageId, at.CurMainStageWaveIndex, at.CurMainInLoop);
            field.Until(() => report.IsCompleted);
        }
    }
}
