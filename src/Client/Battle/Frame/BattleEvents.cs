namespace Halvost.Battle;

/// <summary>A message that says from which battle it comes.</summary>
public abstract record BattleEvent(BattleType BattleType) : IEventMessage
{
    internal static BattleType TypeOf(Unit unit) => unit.ServiceMgr.GetService<IBattleDataHelper>().BattleType;
}

// ---- camera, clock ----

public sealed record CameraPunchEvent : Halvost.Game.Signal<CameraPunchEvent>;

public sealed record BattleCameraSwitchEvent(bool Enable) : IEventMessage
{
    public static void SendEventMessage(bool enable) => Events.Send(new BattleCameraSwitchEvent(enable));
}

/// <summary>Holds battles, or lets them go on.</summary>
public sealed record BattleRunSwitchEvent(BattleType BattleType, bool Running) : IEventMessage
{
    public static void SendEventMessage(BattleType battleType, bool running) => Events.Send(new BattleRunSwitchEvent(battleType, running));
}

/// <param name="SpeedUpNum">2 for the higher speed, anything else for the usual one.</param>
public sealed record BattleSpeedChangeEvent(int SpeedUpNum) : IEventMessage
{
    public static void SendEventMessage(int speedUpNum) => Events.Send(new BattleSpeedChangeEvent(speedUpNum));
}

public sealed record BattleSpeedChangeOverEvent : Halvost.Game.Signal<BattleSpeedChangeOverEvent>;

public sealed record EcoModeSwitchEvent(bool Enable) : IEventMessage
{
    public static void SendEventMessage(bool enable) => Events.Send(new EcoModeSwitchEvent(enable));
}

/// <summary>The leader runs on to the next wave, or has reached it.</summary>
public sealed record LeaderCutSceneSwitchEvent(bool CuttingScene) : IEventMessage
{
    public static void SendEventMessage(bool cuttingScene) => Events.Send(new LeaderCutSceneSwitchEvent(cuttingScene));
}

public sealed record LeaderChangeColorEvent(BattleType BattleType, BattleCamp Camp, Color Color) : BattleEvent(BattleType)
{
    public static void SendEventMessage(BattleType battleType, BattleCamp camp, Color color) => Events.Send(new LeaderChangeColorEvent(battleType, camp, color));
}

// ---- units ----

/// <summary>Damage is about to be done. Who hears it may change the amount.</summary>
public sealed record BattleUnitCutHpEvent(BattleType BattleType, Unit Releaser, Unit Sufferer, DeltaHpInfo DeltaHpInfo) : BattleEvent(BattleType)
{
    public BigInteger DeltaHp { get; set; } = DeltaHpInfo.DeltaHp;

    public static BattleUnitCutHpEvent SendEventMessage(Unit releaser, Unit sufferer, DeltaHpInfo deltaHpInfo)
    {
        var message = new BattleUnitCutHpEvent(TypeOf(releaser), releaser, sufferer, deltaHpInfo);
        Events.Send(message);
        return message;
    }
}

public sealed record BattleUnitDoDeltaHpEvent(BattleType BattleType, Unit Releaser, Unit Sufferer, BigInteger DeltaHp) : BattleEvent(BattleType)
{
    public static BattleUnitDoDeltaHpEvent SendEventMessage(Unit releaser, Unit sufferer, BigInteger deltaHp)
    {
        var message = new BattleUnitDoDeltaHpEvent(TypeOf(releaser), releaser, sufferer, deltaHp);
        Events.Send(message);
        return message;
    }
}

public sealed record BattleUnitCreated(BattleType BattleType, Unit Unit) : BattleEvent(BattleType)
{
    public static void SendEventMessage(BattleType battleType, Unit unit) => Events.Send(new BattleUnitCreated(battleType, unit));
}

/// <summary>A place has got another pet, or its pet has left it.</summary>
public sealed record BattleSetPetOverEvent(BattleType BattleType, Pet Unit) : BattleEvent(BattleType)
{
    public static void SendEventMessage(BattleType battleType, Pet unit) => Events.Send(new BattleSetPetOverEvent(battleType, unit));
}

public sealed record BattleUnitShootEvent(BattleType BattleType, Unit Unit) : BattleEvent(BattleType)
{
    public static void SendEventMessage(Unit unit) => Events.Send(new BattleUnitShootEvent(TypeOf(unit), unit));
}

// ---- skills ----

public sealed record SkillAutoSwitchEvent(BattleType BattleType, BattleCamp Camp, bool Open) : BattleEvent(BattleType)
{
    public static void SendEventMessage(BattleType battleType, BattleCamp camp, bool open) => Events.Send(new SkillAutoSwitchEvent(battleType, camp, open));
}

/// <summary>Asks for a skill by its slot or by its id; the other one is -1.</summary>
public sealed record SkillInvokeEvent(BattleType BattleType, Unit Owner, int Index, int Id) : BattleEvent(BattleType)
{
    public static void SendByIndex(Unit owner, int index) => Events.Send(new SkillInvokeEvent(TypeOf(owner), owner, index, -1));
    public static void SendById(Unit owner, int id) => Events.Send(new SkillInvokeEvent(TypeOf(owner), owner, -1, id));
}

/// <summary>A slot has got another skill.</summary>
public sealed record BattleSetSkillOver(BattleType BattleType, Skill Skill) : BattleEvent(BattleType)
{
    public static void SendEventMessage(Skill skill) => Events.Send(new BattleSetSkillOver(skill.BattleType, skill));
}

/// <summary>One of the six skills was cast.</summary>
public sealed record BattleSkillInvoked(BattleType BattleType, Skill Skill) : BattleEvent(BattleType)
{
    public static void SendEventMessage(Skill skill) => Events.Send(new BattleSkillInvoked(skill.BattleType, skill));
}

public sealed record BattleSkillDurationOver(BattleType BattleType, Skill Skill) : BattleEvent(BattleType)
{
    public static void SendEventMessage(Skill skill) => Events.Send(new BattleSkillDurationOver(skill.BattleType, skill));
}

// ---- stages ----

/// <summary>The last enemy of a wave fell. Heard in the next frame, outside the tick.</summary>
/// <param name="Run">Of the battle in which it happened: another one may have begun by then.</param>
public sealed record BattleWaveClear(int NewWaveIndex, int Run) : IEventMessage
{
    public static void SendEventMessage(int newWaveIndex, int run) => Events.Post(new BattleWaveClear(newWaveIndex, run));
}

/// <summary>The player asks for the boss again.</summary>
public sealed record ChallengeBossEvent : Halvost.Game.Signal<ChallengeBossEvent>;

public sealed record StageStartEvent(BattleType BattleType, StageType StageType, int StageId) : BattleEvent(BattleType)
{
    public static void SendEventMessage(BattleType battleType, StageType stageType, int stageId) => Events.Send(new StageStartEvent(battleType, stageType, stageId));
}

public sealed record StageWaveClearEvent(StageType StageType, int StageId, int PassedWaveIndex) : IEventMessage
{
    public static void SendEventMessage(StageType stageType, int stageId, int passedWaveIndex) => Events.Send(new StageWaveClearEvent(stageType, stageId, passedWaveIndex));
}

public sealed record StagePassedEvent(StageType StageType, int StageId, int NewMaxStageId) : IEventMessage
{
    public static void SendEventMessage(StageType stageType, int stageId, int newMaxStageId) => Events.Send(new StagePassedEvent(stageType, stageId, newMaxStageId));
}

/// <param name="Why">Text that tells it, where nothing else has.</param>
public sealed record StageFailedEvent(StageType StageType, int StageId, bool IsBoss, int Why) : IEventMessage
{
    public static void SendEventMessage(StageType stageType, int stageId, bool isBoss, int why = 0) => Events.Send(new StageFailedEvent(stageType, stageId, isBoss, why));
}

/// <param name="RemainningTime">Seconds; -1 for a wave without a limit, -2 for a dungeon without one.</param>
/// <param name="Progress">Of a dungeon: what is left of the enemy, or below 0 where only the time has changed.</param>
public sealed record UpdateStageInfoEvent(StageType StageType, int CurrentStageId, int CurrentStageWaveIndex, bool InLoop, int RemainningTime, float Progress) : IEventMessage
{
    public static void SendEventMessage(StageType stageType, int stageId, int waveIndex, bool inLoop, int remainningTime) =>
        Events.Send(new UpdateStageInfoEvent(stageType, stageId, waveIndex, inLoop, remainningTime, 0));

    public static void SendEventMessage(StageType stageType, int stageId, int waveIndex, int remainningTime, float progress) =>
        Events.Send(new UpdateStageInfoEvent(stageType, stageId, waveIndex, false, remainningTime, progress));
}

public sealed record StageEnemyDead(StageType StageType) : IEventMessage
{
    public static void SendEventMessage(StageType stageType) => Events.Send(new StageEnemyDead(stageType));
}

/// <summary>The main task seems done: the server shall count what has happened since the last report.</summary>
public sealed record PreSettleMainLineEvent : IEventMessage
{
    public static void SendEventMessage() => Events.Post(new PreSettleMainLineEvent());
}

public sealed record EnterDungeonEvent(StageType StageType, int StageId, IReadOnlyList<int> StageEffects) : IEventMessage
{
    public static void SendEventMessage(StageType stageType, int stageId, IReadOnlyList<int> stageEffects) => Events.Send(new EnterDungeonEvent(stageType, stageId, stageEffects));
}

public sealed record QuitDungeonEvent(bool Won, StageType StageType, int StageId, IReadOnlyList<DeltaProps> SCDrops, BigInteger TraitDamage) : IEventMessage
{
    public static void SendEventMessage() => Events.Send(new QuitDungeonEvent(false, StageType.Main, 0, [], 0));

    public static void SendEventMessage(StageType stageType, int stageId, IReadOnlyList<DeltaProps> scDrops, BigInteger traitDamage) =>
        Events.Send(new QuitDungeonEvent(true, stageType, stageId, scDrops, traitDamage));
}

/// <summary>The player's answer to the offer to go on with a boss that he has nearly beaten.</summary>
public sealed record BattleContinueBoss(bool IsContinue, bool IsMain, BigInteger BossHp) : IEventMessage
{
    public static void SendEventMessage(bool isContinue, bool isMain, BigInteger bossHp) => Events.Send(new BattleContinueBoss(isContinue, isMain, bossHp));
}

public sealed record BattleArenaSettleEvent(bool IsWin) : IEventMessage
{
    public static void SendEventMessage(bool isWin) => Events.Send(new BattleArenaSettleEvent(isWin));
}
