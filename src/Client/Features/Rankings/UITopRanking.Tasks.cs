namespace Halvost.UI;

// What scores bring, round by round.
public sealed partial class UITopRanking
{
    const int RoundText = 950022;

    int Round => DataMgr.Inst.GetTopRankingCurTaskRoundIdx(cfg.Type);

    void RefreshTasks()
    {
        var (type, round, score) = (cfg.Type, Round, DataMgr.ScoreOf(details.Player.RankScore));
        Comps.mTmpTaskTitle.Value = L10nHelper.Text(RoundText, round + 1, cfg.TaskRewards.Count);
        var (cells, i) = (Comps.mTopRankingTaskCompsTaskList, 0);
        foreach (var (target, items) in cfg.TaskRewards[round])
        {
            if (i == cells.Count) break;
            var cell = cells[i++];
            cell.Root.SetActive(true);
            var (isReached, isClaimed) = (score >= target, DataMgr.Inst.IsTaskRankingTaskReceived(type, target));
            cell.mTmpDesc.Value = L10nHelper.Text(cfg.TaskDesc, $"{target:N0}");
            cell.mSliderProgress.Value = (float)Math.Min(1, (double)score / target);
            cell.mTmpProgress.Value = string.Create(CultureInfo.InvariantCulture, $"{score:N0}/{target:N0}");
            ShopItemExt.ShowItems(cell.mRewardPropCompsRewardsList, items);
            SpriteLoadHelper.LoadSprite(cell.mImgBg, isClaimed ? "kit/row-claimed" : isReached ? "kit/row-claimable" : "kit/row");
            cell.mTransGot.SetActive(isClaimed);
            cell.mBtnGo.Node.SetActive(!isReached);
            cell.mBtnGet.Node.SetActive(isReached && !isClaimed);
            cell.mBtnGo.onClick = Go;
            cell.mBtnGet.onClick = () => claims.Run(() => Claim(isRound: false, target));
        }
        for (; i < cells.Count; i++) cells[i].Root.SetActive(false);

        var isComplete = cfg.TaskRewards[round].Keys.All(target => score >= target);
        var isTaken = DataMgr.Inst.IsTaskRankingRoundReceived(type, round);
        ShopItemExt.ShowItems(Comps.mRewardPropCompsRoundRewardsList, cfg.TaskRoundRewards[round]);
        Comps.mBtnGetRoundRewards.Node.SetActive(isComplete && !isTaken);
        Comps.mTransRoundNotComplete.SetActive(!isComplete);
        Comps.mTransRoundTaken.SetActive(isTaken);
        Comps.mTmpRoundLeft.Value = string.Create(CultureInfo.InvariantCulture, $"{cfg.TaskRewards[round].Keys.Count(target => score >= target)}/{cfg.TaskRewards[round].Count}");
    }

    Task OnBtnGetRoundRewardsClicked() => Claim(isRound: true, Round);

    async Task Claim(bool isRound, int id)
    {
        var result = await ProgressRankingService.Inst.RequestRankingTaskRewards(cfg.Type, isRound, id);
        if (!result.Ok) return;
        result.Reply!.DropDatas.HandlerUICommGet();
        if (IsOpen) RefreshTasks();
    }

    /// <summary>To where the score is earned.</summary>
    void Go()
    {
        Close();
        switch (cfg.Type)
        {
            case RankActivity.ProgressRolesTotalLevel or RankActivity.LeaderScoreRank: UniWindowHelper.OpenWindowAsync<UILeaderSelect>(); break;
            case RankActivity.ProgressMineDepth or RankActivity.ResearchScoreRank: OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Mine, -1); break;
            case >= RankActivity.ProgressGemStage and <= RankActivity.ProgressTraitStage or >= RankActivity.GemDungRank and <= RankActivity.RelicDungRank:
                OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Stage, -1);
                break;
            case >= RankActivity.MagicGearScoreRank and <= RankActivity.PetScoreRank: OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Shop, UIShop.SummonPage); break;
            case RankActivity.DiamondScoreRank: OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Shop, -1); break;
            case RankActivity.RelicScoreRank: OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Slime, UISlimeTab.Relics); break;
            case RankActivity.TraitScoreRank: OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Slime, UISlimeTab.Traits); break;
            case RankActivity.ProgressMainStage or >= RankActivity.WeaponLevelRank and <= RankActivity.ChestScoreRank: OpenMainTabUIEvent.SendEventMessage(-1, -1); break;
        }
    }
}
