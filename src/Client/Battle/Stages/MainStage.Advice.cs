namespace Halvost.Battle;

// What the game says to who has lost.
public sealed partial class MainStage
{
    /// <summary>After the boss button has come.</summary>
    const double lookSeconds = 0.5;

    /// <summary>Points out the boss button and, now and then, what makes a leader stronger.</summary>
    static void TriggerShowFailedTips()
    {
        if (!MayAdvise) return;
        ShowWays().Forget();
        var (store, now) = (LocalDataMgr.Inst, (int)TimeHelper.GetTimeStamp());
        if (store.GetInt(Constants.ShowingBtnBossTips, 0, isGlobal: false) == 1 || now < store.GetInt(Constants.NextBtnBossTips, 0, isGlobal: false)) return;
        store.SetInt(Constants.ShowingBtnBossTips, 1, isGlobal: false);
        store.SetInt(Constants.NextBtnBossTips, now + TableMgr.Tables.TbCommon.Data.FailedTipsGap, isGlobal: false);
    }

    /// <summary>Never while a lesson leads the player, unless that lets it.</summary>
    static bool MayAdvise => !GuideMgr.Exists || GuideMgr.Inst.IsMainGuidingShowFailedTips;

    /// <summary>Not over a window in use.</summary>
    static async Task ShowWays()
    {
        await Tasks.WaitUntil(static () => UniWindowHelper.GetWindow<UIMain>() is not { IsAnnouncing: true });
        await Tasks.DelayUnscaled(lookSeconds);
        if (!BattleMgr.Exists || !MayAdvise || UniWindowHelper.IsHomeCovered) return;
        var (store, now) = (LocalDataMgr.Inst, (int)TimeHelper.GetTimeStamp());
        if (now < store.GetInt(Constants.NextFailedTipsTime, 0, isGlobal: false)) return;
        store.SetInt(Constants.NextFailedTipsTime, now + TableMgr.Tables.TbCommon.Data.FailedTipsGap, isGlobal: false);
        WindowPopupMgr.Inst.PushWindow<UIStageFailedTips>();
    }
}
