namespace Halvost.UI;

// What the home screen shows of a system that opens while one plays.
public sealed partial class UIMainTab
{
    void OnSystemUnLockChange(SystemUnLockType type)
    {
        for (var i = 0; i < tabs.Length; i++)
            if (tabs[i].Lock == type) ShowLock(i);
        switch (type)
        {
            case SystemUnLockType.Mail:
                MailChangeEvent.SendEventMessage();
                break;
            case SystemUnLockType.Daily7 or SystemUnLockType.PremiumMergeCard or SystemUnLockType.FirstCharge or SystemUnLockType.PassCard:
                WindowPopupMgr.Inst.TryPushPopupWindows();
                break;
            case SystemUnLockType.CatBomb:
                DataMgr.Inst.TryStartAssignmentBoomTask();
                break;
            case SystemUnLockType.OfflineReward:
                UniWindowHelper.GetWindow<UIMain>()?.RefOfflineButton();
                break;
            case SystemUnLockType.FlyChest:
                UniWindowHelper.GetWindow<UIMain>()?.RefFlyChest();
                break;
            case SystemUnLockType.OnceRankActivity or SystemUnLockType.LoopRankActivity:
                RankingInfosUpdateEvent.SendEventMessage(false);
                break;
            case SystemUnLockType.Ranking:
                // Presents of stages that others have passed lie there from the first moment.
                ProgressRankingService.Inst.RequestRankLeaderDetails().Forget();
                break;
        }
    }
}
