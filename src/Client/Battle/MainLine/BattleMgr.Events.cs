using Buf;
using Cfg;
using Halvost.Game;

namespace Halvost.Battle;

// What the rest of the game asks of the battle.
public sealed partial class BattleMgr
{
    int rejoins;

    void Listen()
    {
        eventGroup.AddListener<ServerLoginSuccussEvent>(_ => Rejoin().Forget());
        eventGroup.AddListener<UsingLeaderChangeEvent>(_ => Rejoin().Forget());
        eventGroup.AddListener<BattleWaveClear>(e => OnStageWaveClear(e).Forget());
        eventGroup.AddListener<ChallengeBossEvent>(_ => ReChallengeBoss().Forget());
        eventGroup.AddListener<PreSettleMainLineEvent>(_ => PreSettle().Forget());
        eventGroup.AddListener<BattleContinueBoss>(e => OnSelectContinueBoss(e.IsContinue, e.IsMain, e.BossHp));
        eventGroup.AddListener<BattleSpeedChangeEvent>(OnSpeed);
        eventGroup.AddListener<BattleRunSwitchEvent>(OnRunSwitch);
        eventGroup.AddListener<EcoModeSwitchEvent>(OnEcoMode);
        eventGroup.AddListener<BattleCameraSwitchEvent>(e => BattleCameraMgr.Inst.SwitchCamera(e.Enable));
        Lifecycle.Suspending += OnSuspending;
    }

    /// <summary>The player may never come back: what he has done on the board since the last report goes out now.</summary>
    void OnSuspending()
    {
        if (StageService.Inst.MainStageNeedUpdate()) Lifecycle.Await(PreSettle());
    }

    void OnSpeed(BattleSpeedChangeEvent e)
    {
        Updater.LogicTimeScale = e.SpeedUpNum == 2 ? TableMgr.Tables.TbCommon.Data.SpeedUpRatio2 : 1;
        BattleSpeedChangeOverEvent.SendEventMessage();
    }

    void OnRunSwitch(BattleRunSwitchEvent e)
    {
        isHeld = !e.Running;
        Updater.BattleRunning = e.Running;
    }

    void OnEcoMode(EcoModeSwitchEvent e)
    {
        EcoModeEnable = e.Enable;
        Updater.LogicFrameRate = e.Enable ? 15 : 60;
        BattleCameraMgr.Inst.SwitchCamera(!e.Enable);
    }

    /// <summary>A new connection or another leader: settles what was done so far and begins at the server's position.</summary>
    async Task Rejoin()
    {
        // Who falls now would fall again in the new battle, and the server pays for him only once.
        Updater.LogicUpdating = false;
        isDecided = true;
        var mine = ++rejoins;
        await Report(StageVerifyType.StageVerifySwitch);
        // A connection that was lost again brings the next one along.
        if (mine != rejoins) return;
        EnterCurrentMainStage();
        UIMainCutAnimEvent.SendEventMessage(CutAnimType.FadeShow, true, null);
    }

    /// <summary>The main task seems done: has the server count what happened, without moving the battle.</summary>
    async Task PreSettle()
    {
        if (!StageService.Inst.MainStageNeedUpdate()) return;
        var run = Run;
        var (error, _, _) = await Report(StageVerifyType.StageVerifyPreSettle);
        if (error == ErrorCode.None || run != Run || Data.CurStageType != StageType.Main) return;
        EnterCurrentMainStage();
        UIMainCutAnimEvent.SendEventMessage(CutAnimType.FadeShow, true, null);
    }
}
