using Cfg.Guild;

namespace Halvost.Battle;

/// <summary>Who fights, and what he meets. The level rises during the fight.</summary>
public sealed class BattleDragonData
{
    public PlayerBaseData PlayerBaseData { get; init; } = new();
    public PlayerBattleData PlayerBattleData { get; init; } = new();

    /// <summary>From 1.</summary>
    public int DragonLevel { get; set; } = 1;
    public BigInteger DragonCurHp { get; init; }
    public int DragonEffIndex { get; init; }
}

/// <summary>
/// The player with his whole line-up against the dragon of his guild, until he falls or the time is up. The dragon does not
/// die: it gets up stronger, and what the last blow had left over goes on.
/// </summary>
public sealed class BattleDragonFightMgr : DuelMgr<BattleDragonFightMgr>
{
    const int height = 120, noMemberText = 5009169;

    readonly BattleStageEffectHelper stageEffectHelper = new();
    readonly EventGroup eventGroup = new();
    BattleDragonData data = new();

    static CfgDragonFight Row => TableMgr.Tables.TbDragonFight.Data;

    public override BattleType BattleType => BattleType.DragonFight;
    public override object GetBattleData() => data;
    public override int GetLeaderEquipmentLevel(BattleCamp camp, EquipmentType type) => data.PlayerBattleData.UsingEquipments.TryGetValue((int)type, out var level) ? level : 0;

    protected override int LimitTime => Row.LimitTime;
    protected override int SceneId => Row.SceneId;
    protected override IEnumerable<string> Assets => [.. AssetMgr.GetSceneResPaths(SceneId), .. AssetMgr.GetBuildResPaths(data.PlayerBattleData), TableMgr.Tables.TbUnitStyle.Get(Row.BossStyle).ResPath];

    BattleDragonUnitHelper Units => (BattleDragonUnitHelper)ServiceMgr.GetService<IBattleUnitHelper>();

    /// <summary>The dragon while a fight runs.</summary>
    public Enemy? Dragon => Units.Dragon;

    public override void OnCreate(object? arg)
    {
        base.OnCreate(arg);
        eventGroup.AddListener<BattleUnitCreated>(e =>
        {
            if (e.BattleType == BattleType.DragonFight) BattleStageEffectHelper.InvokeStageEffects(GetStageEffects(data), e.Unit, Updater.LogicTickPassTime);
        });
    }

    public override void OnDestroy()
    {
        eventGroup.Clear();
        base.OnDestroy();
    }

    public Task<bool> EnterBattle(BattleDragonData data)
    {
        if (IsShown) ExitBattle();
        this.data = data;
        return Enter();
    }

    /// <summary>What holds for all who fight at that level; nothing outside the table.</summary>
    /// <param name="set">The week's, from 0.</param>
    public static IReadOnlyList<int> GetStageEffects(int set, int level) => set < Row.StageEffects.Count && level <= Row.StageEffects[set].Count ? Row.StageEffects[set][level - 1] : [];

    public static IReadOnlyList<int> GetStageEffects(BattleDragonData data) => GetStageEffects(data.DragonEffIndex, data.DragonLevel);

    // ---- speed ----

    protected override double SpeedOf(int speedUpNum) => speedUpNum switch
    {
        2 => TableMgr.Tables.TbCommon.Data.SpeedUpRatio2,
        3 => TableMgr.Tables.TbCommon.Data.SpeedUpRatio3,
        _ => 1,
    };

    /// <summary>The one last chosen, as long as the pack that brings the highest lasts.</summary>
    protected override int FirstSpeed => Math.Min(SpeedUpNum, HighestSpeed);

    static int HighestSpeed => DragonFightService.Inst.HasBoughtPack(DragonFightService.SpeedPack) ? 3 : 2;

    public int NextSpeed => SpeedUpNum < HighestSpeed ? SpeedUpNum + 1 : 1;

    // ---- who is there ----

    protected override IBattleUnitHelper CreateUnitHelper() => new BattleDragonUnitHelper(ServiceMgr, () => data.PlayerBattleData, HandleDeath);

    protected override void CreateUnits()
    {
        stageEffectHelper.SetDelayStageEffects(GetStageEffects(data));
        Units.CreatePlayer();
        Units.CreateDragon(Row.StatsIds[data.DragonLevel - 1], Row.BossStyle, Row.WaveStart, height, data.DragonCurHp, GetDamageExtraRate());
        Tell(true);
    }

    /// <summary>Below zero: every hit on the dragon is larger, the more of the guild have fought it and the more packs its members have bought.</summary>
    public static int GetDamageExtraRate()
    {
        var (service, guild) = (DragonFightService.Inst, DragonFightService.Inst.DragonFightData);
        var own = (service.HasBoughtPack(DragonFightService.DamagePack) ? 1000 : 0) + (service.HasBoughtPack(DragonFightService.SpeedPack) ? 1500 : 0);
        return guild is null ? -own : -own - 100 * guild.PrimaryPackCount - 50 * guild.LevelFightCount;
    }

    protected override void SystemsUpdate(double deltaTime)
    {
        stageEffectHelper.OnStageEffectUpdate(Updater.LogicTickPassTime, ServiceMgr);
        base.SystemsUpdate(deltaTime);
    }

    protected override void OnSecond(int remaining) => DragonFightBattleInfoUpdate.SendEventMessage(remaining, -1, false);

    void Tell(bool isInit) => DragonFightBattleInfoUpdate.SendEventMessage(Remaining, Units.Dragon!.HpRatio, isInit);

    protected override void HandleDeath(Unit unit)
    {
        if (unit != Units.Dragon)
        {
            base.HandleDeath(unit);
            return;
        }
        data.DragonLevel = Units.RefreshDragon(data.DragonLevel);
        (unit.View as UnitView)?.GetUp();
        Tell(false);
    }

    // ---- its end ----

    protected override bool IsAhead => true;

    protected override async Task OpenWindow()
    {
        if (BattleMgr.Inst.BattleGo is not null) await UniWindowHelper.OpenWindowAsync(new UIDragonFight.Args(data));
    }

    protected override void CloseWindow() => UniWindowHelper.CloseWindow<UIDragonFight>();

    /// <summary>There is no victory: what counts is the damage.</summary>
    protected override void OnSettled(bool isWin) => Report().Forget();

    async Task Report()
    {
        var run = Run;
        var result = await DragonFightService.Inst.RequestSettleDragonFight();
        if (run != Run) return;
        // Expelled while he fought.
        if (result.Error == ErrorCode.GuildNotExist) ShowCommonTipsEvent.SendEventMessage(noMemberText);
        ExitBattle();
    }
}
