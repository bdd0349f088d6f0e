namespace Halvost.UI;

// What has just opened says in a few words what it is.
public sealed partial class UIMain
{
    readonly Queue<CfgSystemUnLock> opened = [];

    void Open(SystemUnLockType type)
    {
        if (TableMgr.Tables.TbSystemUnLock.GetByType(type) is { Words: > 0 } system) opened.Enqueue(system);
    }

    /// <summary>One after the other, when nothing else is announced on the bare home screen.</summary>
    void TellOpened()
    {
        if (IsShowingBanner || Tween.IsTweening(Comps.mItemBoomHeadCompsBoomHead.mRectWay) || UniWindowHelper.IsHomeCovered || GuideMgr.Exists && GuideMgr.Inst.IsMainGuiding) return;
        var system = opened.Dequeue();
        Comps.mTmpOpenedName.Value = L10nHelper.Text(system.SystemName);
        Comps.mTmpOpenedWords.Value = L10nHelper.Text(system.Words);
        Comps.mDAnimOpened.Node.SetActive(true);
        SounndPlayEvent.SendEventMessage(SoundType.CommonRewardAppear);
        if (system.Place.Length > 0 && GuideTargets.Find(system.Place) is { } place) UIMainCombine.Beckon(place);
    }
}
