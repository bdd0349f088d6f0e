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
            case SystemUnLockType.Daily7:
                if (Daily7Service.Inst.IsShowDaily7()) WindowPopupMgr.Inst.PushOffer<UIDaily>();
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
            case SystemUnLockType.PremiumMergeCard:
                WindowPopupMgr.Inst.PushOffer<UIAutoMergeAdvPack>();
                break;
            case SystemUnLockType.FirstCharge:
                WindowPopupMgr.Inst.PushOffer<UIFirstCharge>();
                break;
            case SystemUnLockType.PassCard:
                UniWindowHelper.GetWindow<UIMain>()?.CheckSystemUnLock();
                if (TableMgr.Tables.TbPassCard.DataList is [{ HighReward: { } } pass, ..] && TableMgr.Tables.TbProps.GetOrDefault(pass.HighReward.Id) is { Type: PropsType.Leader } leader)
                    WindowPopupMgr.Inst.PushOffer(new UIPassCardPreview.Args(leader.Index));
                WindowPopupMgr.Inst.PushOffer<UIPassCard>();
                break;
            case SystemUnLockType.BattleBlessings or SystemUnLockType.Diary7 or SystemUnLockType.DailyQuest or SystemUnLockType.Turntable
                or SystemUnLockType.Atlas or SystemUnLockType.BattleSpeedX2 or SystemUnLockType.MoxiGrowUp or SystemUnLockType.GameMarket
                or SystemUnLockType.AdvCharge or SystemUnLockType.FinalCharge or SystemUnLockType.SystemFold:
                UniWindowHelper.GetWindow<UIMain>()?.CheckSystemUnLock();
                break;
        }
    }
}
