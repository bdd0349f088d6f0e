namespace Halvost.Battle;

// What the game says to who has lost.
public sealed partial class MainStage
{
    /// <summary>Points out the boss button and, now and then, what makes a leader stronger. Never while a lesson leads the player, unless that lets it, and none over a window in use.</summary>
    void TriggerShowFailedTips()
    {
        if (GuideMgr.Exists && !GuideMgr.Inst.IsMainGuidingShowFailedTips) return;
        var (store, now) = (LocalDataMgr.Inst, (int)TimeHelper.GetTimeStamp());
        var next = now + TableMgr.Tables.TbCommon.Data.FailedTipsGap;
        if (!UniWindowHelper.IsHomeCovered && now >= store.GetInt(Constants.NextFailedTipsTime, 0, isGlobal: false))
        {
            WindowPopupMgr.Inst.PushWindow<UIStageFailedTips>();
            store.SetInt(Constants.NextFailedTipsTime, next, isGlobal: false);
        }
        if (store.GetInt(Constants.ShowingBtnBossTips, 0, isGlobal: false) == 1 || now < store.GetInt(Constants.NextBtnBossTips, 0, isGlobal: false)) return;
        store.SetInt(Constants.ShowingBtnBossTips, 1, isGlobal: false);
        store.SetInt(Constants.NextBtnBossTips, next, isGlobal: false);
    }
}
