namespace Halvost.UI;

// The ways into other features. An entry shows once its system is open.
public sealed partial class UIMain
{
    readonly record struct Entry(UIButtonSuper Button, string Window);

    Entry[] Entries() =>
    [
        new(Comps.mBtnActivity, "UIActivity"),
        new(Comps.mBtnAssignmentDay, nameof(UIPictorialBookTab)),
        new(Comps.mBtnGrowExts, nameof(UIMainGrowExt)),
        new(Comps.mBtnFirstGift, "UIFirstCharge"),
        new(Comps.mBtnChapterGift, "UIChapterGift"),
        new(Comps.mBtnBlackShop, "UISecretShop"),
        new(Comps.mBtnAutoMergeAdv, "UIAutoMergeAdvPack"),
        new(Comps.mBtnAdBuffer, "UIAdBuffer"),
        new(Comps.mBtnAssignmentBoom, nameof(UIAssignmentBoomDetail)),
    ];

    static bool Exists(string window) => UniWindowHelper.FindType(window) is not null;
    static bool IsUnlocked(SystemUnLockType type) => !SystemUnLockMgr.Inst.CheckSystemIsLocked(type);
    static bool IsAnyUnlocked(params ReadOnlySpan<SystemUnLockType> types)
    {
        foreach (var type in types)
            if (IsUnlocked(type)) return true;
        return false;
    }

    void BindBadges()
    {
        foreach (var (place, window) in (ReadOnlySpan<(string, string)>)
            [(RedDotMgr.Fund, "UIFund"), (RedDotMgr.PassCard, "UIPassCard"), (RedDotMgr.Arena, "UIArena"), (RedDotMgr.FixRank, "UIProgressRanking"), (RedDotMgr.Farm, "UIFarm"), (RedDotMgr.Guild, "UIGuildDetail")])
            if (RedDotMgr.Exists) RedDotMgr.Inst.LeadTo(place, window);
        UIPictorialBookTab.ShutMissingPages();
        this.BindRedDot(RedDotMgr.Menu, Comps.mRedPointCompsMenuRed);
        this.BindRedDot(RedDotMgr.AssignmentDayTab, Comps.mRedPointCompsAssignmentDayRedPoint);
        this.BindRedDot(RedDotMgr.Activity, Comps.mRedPointCompsIconActivityRedPoint);
        this.BindRedDot(RedDotMgr.GrowExt, Comps.mRedPointCompsGrowExts);
        this.BindRedDot(RedDotMgr.AssignmentBoom, Comps.mRedPointCompsRedPointAssignmentBoom);
        this.BindRedDot(RedDotMgr.ChapterGift, Comps.mRedPointCompsChapterGift);
        this.BindRedDot(RedDotMgr.SecretShop, Comps.mRedPointCompsBlackShop);
        Listen<FirstChangeBuySuccessEvent>(_ => RefFirstGift());
    }

    void RefFirstGift()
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

        void Show(UIButtonSuper button, string window, bool isOpen) => button.Node.SetActive(isOpen && Exists(window));
        Show(Comps.mBtnGrowExts, nameof(UIMainGrowExt), IsUnlocked(SystemUnLockType.SystemFold) && UIMainGrowExt.HasAnything);
        Show(Comps.mBtnAssignmentDay, nameof(UIPictorialBookTab), UIPictorialBookTab.HasAnything);
        Show(Comps.mBtnChat, "UIChat", IsUnlocked(SystemUnLockType.Chat));
        Show(Comps.mBtnActivity, "UIActivity", IsAnyUnlocked(SystemUnLockType.MoxiGrowUp, SystemUnLockType.Diary7, SystemUnLockType.GameMarket));
        Show(Comps.mBtnFirstGift, "UIFirstCharge", IsUnlocked(SystemUnLockType.FirstCharge));
        Show(Comps.mBtnChapterGift, "UIChapterGift", IsUnlocked(SystemUnLockType.DogAdvGuide));
        Show(Comps.mBtnBlackShop, "UISecretShop", IsUnlocked(SystemUnLockType.SecretShop));
        Show(Comps.mBtnAutoMergeAdv, "UIAutoMergeAdvPack", IsUnlocked(SystemUnLockType.PremiumMergeCard) && DataMgr.Inst.GetPropsNum(PropsType.AutoMergeAdv).IsZero);
        Show(Comps.mBtnAdBuffer, "UIAdBuffer", IsUnlocked(SystemUnLockType.BattleBlessings));
        RefFirstGift();
        RefBattleAccelerate();
        RefBattleBufferIcon();
    }
}
