using System.Numerics;
using Buf;
using Cfg;
using Cfg.Battle;
using Halvost.Game;

namespace Halvost.Battle;

// How a stage begins and goes on. The server decides where: each answer to a report says so.
public sealed partial class BattleMgr
{
    // The main window tells when its curtain has closed. Without one, or when another curtain came between, nobody does.
    const double longestCut = 4;

    int wavePosIndex;
    long enemyExtraOffset;
    RepeatTimer? stageTimer;
    int heldStage;
    List<string> heldAssets = [];

    /// <summary>The battle has come to its end; what else happens in it no longer counts.</summary>
    bool isDecided;

    static CfgMainStage Stage(int id) => TableMgr.Tables.TbMainStage.Get(id);

    bool IsBossWave => Data.CurStageType == StageType.Main && IsBoss(Data.CurStageId, Data.CurStageWaveIndex, Data.InLoop);
    static bool IsBoss(int stageId, int wave, bool inLoop) => !inLoop && wave == Stage(stageId).WaveCount;

    static int BossTime => TableMgr.Tables.TbCommon.Data.BossLimitTime + BattleHelper.ToInt(DataMgr.Inst.GetFinalStatsValue(StatsType.BattleTimeLimit)) / BattleHelper.One;

    public void EnterCurrentMainStage()
    {
        var data = new BattleData();
        MoveTo(data, StageService.Inst.StageData);
        Init(data);
    }

    static void MoveTo(BattleData data, StageData at)
    {
        (data.CurStageType, data.CurStageId, data.CurStageWaveIndex, data.InLoop, data.BossHp) = (StageType.Main, at.CurMainStageId, at.CurMainStageWaveIndex, at.CurMainInLoop, 0);
        data.CountDownTime = IsBoss(data.CurStageId, data.CurStageWaveIndex, data.InLoop) ? BossTime : -1;
    }

    /// <summary>Begins a battle. A pause that a window has set stays.</summary>
    public void Init(BattleData data)
    {
        Run++;
        Data = data;
        Log.Debug($"InitBattle:{data}");
        var store = DataMgr.Inst;
        if (data.CurStageType == StageType.Main) data.TakeFrom(store);
        BattleClear();
        var leader = Units.CreateLeader(BattleCamp.Player, data.UsingLeaderId, data.UsingLeaderSkinId);
        Units.CreatePets(BattleCamp.Player, data.UsingPetIds, store.GetUsingPetLevels(data.UsingPetIds));
        if (ServiceMgr.FindService<IBattleSkillHelper>() is { } skills)
        {
            skills.InitUsingSkills(leader, data.UsingSkills, store.GetUsingSkillLevels(data.UsingSkills));
            skills.InitLeaderSkill(leader, store.GetLeaderLevel(data.UsingLeaderId));
            skills.InitEquipmentSkill(leader, data.UsingWeaponId, store.GetWeaponLevel(data.UsingWeaponId), data.UsingShieldId, store.GetArmorLevel(data.UsingShieldId), false);
        }
        ServiceMgr.FindService<IBattleRelicHelper>()?.InitUsingRelics(leader, data.UsingRelics);
        stageTimer = data.CountDownTime >= 1 ? new(0, 1, data.CountDownTime) : null;
        CreateStageEnemies();
        UpdateStageInfoEvent.SendEventMessage(data.CurStageType, data.CurStageId, data.CurStageWaveIndex, data.InLoop, data.CountDownTime);
        ServiceMgr.GetService<IBattleSceneHelper>().Init(Stage(data.CurStageId).SceneId);
        if (data.CurStageType == StageType.Main) HoldNeighbours(data.CurStageId);
        BattleCameraMgr.Inst.Init();
        Updater.Init(SystemsUpdate);
        Updater.BattleRunning = !isHeld;
        StageStartEvent.SendEventMessage(BattleType.MainLine, data.CurStageType, data.CurStageId);
    }

    /// <summary>Has the stages before and after ready, so that none of them begins with a hitch.</summary>
    void HoldNeighbours(int stageId)
    {
        if (BattleGo is null || !AssetMgr.Exists || stageId == heldStage) return;
        heldStage = stageId;
        List<string> paths = [.. AssetMgr.GetStageSceneAssetPaths(StageType.Main, stageId + 1) ?? [], .. AssetMgr.GetStageSceneAssetPaths(StageType.Main, stageId - 1) ?? []];
        var (old, held) = (heldAssets, paths.Distinct().ToList());
        heldAssets = held;
        AssetMgr.Inst.PreCacheAsset(held);
        AssetMgr.Inst.ReleaseAssets(old);
    }

    public void BattleClear()
    {
        wavePosIndex = 0;
        enemyExtraOffset = 0;
        isDecided = false;
        ServiceMgr.Clear();
    }

    public void CreateStageEnemies()
    {
        var cfg = Stage(Data.CurStageId);
        if (IsBossWave)
        {
            Units.CreateMainStageBoss(cfg, Data.BossHp);
            return;
        }
        // The next wave stands on the road before this one is beaten.
        Units.CreateMainStageWaveEnemies(false, cfg, wavePosIndex, enemyExtraOffset);
        Units.CreateMainStageWaveEnemies(true, cfg, wavePosIndex + 1, enemyExtraOffset);
        wavePosIndex++;
    }

    /// <summary>Reports the main line's own position. From a dungeon only the merge board has news for it.</summary>
    Task<(ErrorCode Error, StageData StageData, IReadOnlyList<DeltaProps> BossDrops)> Report(StageVerifyType type)
    {
        var at = StageService.Inst.StageData;
        return Data.CurStageType == StageType.Main && Run > 0
            ? StageService.Inst.RequestMainStageUpdate(type, Data.CurStageId, Data.CurStageWaveIndex, Data.InLoop)
            : StageService.Inst.RequestMainStageUpdate(type, at.CurMainStageId, at.CurMainStageWaveIndex, at.CurMainInLoop, isBoardOnly: true);
    }

    async Task OnStageWaveClear(BattleWaveClear clear)
    {
        if (clear.Run != Run || isDecided || Data.CurStageType != StageType.Main) return;
        var (run, data, isBoss) = (Run, Data, IsBossWave);
        var (stageId, wave) = (data.CurStageId, data.CurStageWaveIndex);
        var cfg = Stage(stageId);
        data.BossHp = 0;
        isDecided = isBoss;
        var from = Leader?.PosX ?? 0;
        // The battle runs on meanwhile: the leader walks towards the wave that waits.
        var (error, at, drops) = await Report(StageVerifyType.StageVerifyPass);
        if (run != Run) return;
        enemyExtraOffset += (Leader?.PosX ?? 0) - from;
        if (error == ErrorCode.None && !isBoss)
        {
            var next = at.CurMainStageWaveIndex;
            StageWaveClearEvent.SendEventMessage(StageType.Main, stageId, wave);
            if (!(data.InLoop && at.CurMainInLoop)) UpdateStageInfoEvent.SendEventMessage(StageType.Main, stageId, next, data.InLoop, -1);
            if (at.CurMainInLoop || next != cfg.WaveCount)
            {
                data.CurStageWaveIndex = next;
                CreateStageEnemies();
            }
            else Challenge(cfg, at);
            return;
        }
        if (error == ErrorCode.None)
        {
            StagePassedEvent.SendEventMessage(StageType.Main, stageId, at.CurMainStageId);
            foreach (var drop in drops)
                if (TableMgr.Tables.TbProps.GetOrDefault(drop.Id) is { } item && ExternalTypeUtil.TryParse(drop.Num, out var amount))
                    FloatItemEvent.SendEventMessage(item.Type, item.Index, Units.ScreenPosOf(Leader), 5, amount);
        }
        stageTimer = null;
        BattleCameraMgr.Inst.SetSpeed(0.5f);
        Restart(at);
    }

    /// <summary>Closes the curtain and begins again where the server says.</summary>
    void Restart(StageData at)
    {
        Cut(CutAnimType.FadeHide, () =>
        {
            MoveTo(Data, at);
            Init(Data);
            UIMainCutAnimEvent.SendEventMessage(CutAnimType.FadeShow, true, null);
        });
    }

    /// <summary>Announces the boss, then lets him in.</summary>
    void Challenge(CfgMainStage cfg, StageData at)
    {
        var tables = TableMgr.Tables;
        var leader = tables.TbLeader.GetOrDefault(Data.UsingLeaderId)?.UnitStyleId ?? 0;
        Cut(CutAnimType.ChallengeBoss, () =>
        {
            MoveTo(Data, at);
            Init(Data);
        }, leader, Data.UsingLeaderSkinId, tables.TbEnemyModel.Get(cfg.BossModel).UnitStyle);
    }

    /// <summary>Goes on when the main window's animation is over, unless another battle has begun by then.</summary>
    void Cut(CutAnimType type, Action then, params object[] parms)
    {
        var (run, isOver) = (Run, false);
        void Over()
        {
            if (isOver) return;
            isOver = true;
            if (run == Run) then();
        }
        async Task Wait()
        {
            await Tasks.DelayUnscaled(longestCut);
            Over();
        }
        UIMainCutAnimEvent.SendEventMessage(type, true, Over, parms);
        if (!isOver) Wait().Forget();
    }

    public void OnStageFailed()
    {
        if (isDecided) return;
        isDecided = true;
        Fail().Forget();
    }

    async Task Fail()
    {
        Updater.LogicUpdating = false;
        var (run, stageId, isBoss) = (Run, Data.CurStageId, IsBossWave);
        var (error, at, _) = await Report(StageVerifyType.StageVerifyFail);
        if (run != Run) return;
        if (error == ErrorCode.None) StageFailedEvent.SendEventMessage(StageType.Main, stageId, isBoss);
        if (isBoss) TriggerShowFailedTips();
        Restart(at);
    }

    void OnStageTimeOut()
    {
        Updater.LogicUpdating = false;
        ShowCommonTipsEvent.SendEventMessage(402003);
        OnStageFailed();
    }

    async Task ReChallengeBoss()
    {
        // In a dungeon there is no boss of the main line to ask for; and one that is being fought is there already.
        if (Data.CurStageType != StageType.Main || isDecided || IsBossWave) return;
        var run = Run;
        isDecided = true;
        Updater.LogicUpdating = false;
        var (_, at, _) = await Report(StageVerifyType.StageVerifyRechallenge);
        if (run == Run) Challenge(Stage(at.CurMainStageId), at);
    }

    void OnSelectContinueBoss(bool isContinue, bool isMain, BigInteger bossHp)
    {
        if (!isMain || Data.CurStageType != StageType.Main) return;
        if (!isContinue)
        {
            TriggerShowFailedTips();
            EnterCurrentMainStage();
            return;
        }
        var tables = TableMgr.Tables;
        Data.BossHp = bossHp;
        Cut(CutAnimType.ChallengeBoss, () => Init(Data),
            tables.TbLeader.Get(Data.UsingLeaderId).UnitStyleId, Data.UsingLeaderSkinId, tables.TbEnemyModel.Get(Stage(Data.CurStageId).BossModel).UnitStyle);
    }

    /// <summary>Shows the gold of a kill at once; the server's own count takes its place with the next report.</summary>
    internal void OnEnemyDead(Enemy enemy)
    {
        // Time does not run out any more for who has won.
        if (IsBossWave) stageTimer = null;
        StageEnemyDead.SendEventMessage(Data.CurStageType);
        if (Data.CurStageType != StageType.Main) return;
        var gold = Stage(Data.CurStageId).CoinDrop * (BattleHelper.One + DataMgr.Inst.GetFinalStatsValue(StatsType.CG)) / BattleHelper.One;
        DataMgr.Inst.HandlePrePropsNum(PrePropsDeltaType.MainLine, PropsType.Gold, 0, gold);
        FloatItemEvent.SendEventMessage(PropsType.Gold, 0, Units.ScreenPosOf(enemy), BattleHelper.Random.Next(2, 4), gold);
    }

    /// <summary>Progress of dungeons.</summary>
    internal void OnUnitDeltaHp(Unit attacker, Unit sufferer, BigInteger deltaHp) { }
}
