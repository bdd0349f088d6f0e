namespace Halvost.UI;

// The ways into other features. An entry shows once its system is open.
public sealed partial class UIMain
{
    readonly record struct Entry(UIButtonSuper Button, Type Window);

    Entry[] Entries() =>
    [
        new(Comps.mBtnActivity, typeof(UIActivity)),
        new(Comps.mBtnAssignmentDay, typeof(UIPictorialBookTab)),
        new(Comps.mBtnGrowExts, typeof(UIMainGrowExt)),
        new(Comps.mBtnFirstGift, typeof(UIFirstCharge)),
        new(Comps.mBtnChapterGift, typeof(UIChapterGift)),
        new(Comps.mBtnBlackShop, typeof(UISecretShop)),
        new(Comps.mBtnAutoMergeAdv, typeof(UIAutoMergeAdvPack)),
        new(Comps.mBtnAdBuffer, typeof(UIAdBuffer)),
        new(Comps.mBtnAssignmentBoom, typeof(UIAssignmentBoomDetail)),
    ];

    static bool IsUnlocked(SystemUnLockType type) => !SystemUnLockMgr.Inst.CheckSystemIsLocked(type);
    static bool IsAnyUnlocked(params ReadOnlySpan<SystemUnLockType> types)
    {
        foreach (var type in types)
            if (IsUnlocked(type)) return true;
        return false;
    }

    void BindBadges()
    {
        this.BindRedDot(RedDotMgr.Menu, Comps.mRedPointCompsMenuRed);
        this.BindRedDot(RedDotMgr.AssignmentDayTab, Comps.mRedPointCompsAssignmentDayRedPoint);
        this.BindRedDot(RedDotMgr.Activity, Comps.mRedPointCompsIconActivityRedPoint);
        this.BindRedDot(RedDotMgr.GrowExt, Comps.mRedPointCompsGrowExts);
        this.BindRedDot(RedDotMgr.AssignmentBoom, Comps.mRedPointCompsRedPointAssignmentBoom);
        this.BindRedDot(RedDotMgr.ChapterGift, Comps.mRedPointCompsChapterGift);
        this.BindRedDot(RedDotMgr.SecretShop, Comps.mRedPointCompsBlackShop);
        Listen<FirstChangeBuySuccessEvent>(_ => RefFirstGift());
    }

    public void RefFirstGift()
    {
        if (FirstChargeService.Inst.IsShowRedPoint()) Comps.mRedPointCompsFirstGift.Show(RedDotType.RedDot);
        else Comps.mRedPointCompsFirstGift.Hide();
    }

    public void CheckSystemUnLock()
    {
        var names = SystemUnLockMgr.Inst;
        Comps.mTmpAssignmentDayTitle.Value = names.GetSystemName(SystemUnLockType.DailyIssue);
        Comps.mTmpActivityTitle.Value = names.GetSystemName(SystemUnLockType.Activities);
        Comps.mTmpOfflineTitle.Value = names.GetSystemName(SystemUnLockType.OfflineReward);
        Comps.mTmpFirstGiftTitle.Value = names.GetSystemName(SystemUnLockType.FirstCharge);
        Comps.mTmpChapterGiftTitle.Value = names.GetSystemName(SystemUnLockType.DogAdvGuide);
        Comps.mTmpBlackShopTitle.Value = names.GetSystemName(SystemUnLockType.SecretShop);
        Comps.mTmpAutoMergeAdvTitle.Value = names.GetSystemName(SystemUnLockType.PremiumMergeCard);

        Comps.mBtnGrowExts.Node.SetActive(IsUnlocked(SystemUnLockType.SystemFold) && UIMainGrowExt.HasAnything);
        Comps.mBtnAssignmentDay.Node.SetActive(UIPictorialBookTab.HasAnything);
        Comps.mBtnChat.Node.SetActive(IsUnlocked(SystemUnLockType.Chat));
        Comps.mBtnActivity.Node.SetActive(IsAnyUnlocked(SystemUnLockType.MoxiGrowUp, SystemUnLockType.Diary7, SystemUnLockType.GameMarket));
        Comps.mBtnFirstGift.Node.SetActive(IsUnlocked(SystemUnLockType.FirstCharge));
        Comps.mBtnChapterGift.Node.SetActive(IsUnlocked(SystemUnLockType.DogAdvGuide));
        Comps.mBtnBlackShop.Node.SetActive(IsUnlocked(SystemUnLockType.SecretShop));
        Comps.mBtnAutoMergeAdv.Node.SetActive(IsUnlocked(SystemUnLockType.PremiumMergeCard) && DataMgr.Inst.GetPropsNum(PropsType.AutoMergeAdv).IsZero);
        Comps.mBtnAdBuffer.Node.SetActive(IsUnlocked(SystemUnLockType.BattleBlessings));
        RefFirstGift();
        RefBattleAccelerate();
        RefBattleBufferIcon();
    }
}
