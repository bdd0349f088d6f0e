namespace Halvost.UI;

/// <summary>Rewards for all that was ever paid, and a gift a day.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UITotalRechargeRewards : UIPopup<UITotalRechargeRewardsComps>
{
    const int SkillText = 970005, PaidText = 970007, ReachedText = 970012;

    readonly OneAtATime claims = new();

    readonly Cfg.Ranking.CfgTotalChargeRewards rewards = TableMgr.Tables.TbTotalChargeRewards.Data;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnFree.onClick = () => claims.Run(TakeGift);
        Comps.mBtnShop.onClick = () =>
        {
            UniWindowHelper.CloseWindow<UIActivity>();
            Close();
            OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Shop, UIShop.GiftPage);
        };
        Comps.mRewardPropCompsFree.SetClick(() => UniWindowHelper.ShowResTips(rewards.FreeItem.Id, Comps.mRewardPropCompsFree.Root.WorldPosition));
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Listen<ShopItemBuySuccessEvent>(_ => Fill());
        Listen<TodayEvent>(_ => Fill());
        ShowPrizes();
        var end = DataMgr.Inst.GetActivityTotalRechargeEndTimeStamp();
        Comps.mTransTime.SetActive(end > 0);
        if (end > 0) this.CountDown(Comps.mTmpTime, end, TimeHelper.InWords, CloseAnimated);
        Fill();
        // The first that waits, or the next goal.
        Comps.mLVSRectRows.ScrollTo(Math.Max(0, rewards.Rewards.Keys.ToList().FindIndex(amount => !DataMgr.Inst.IsReceivedTotalRechargeRewards(amount))));
    }

    /// <summary>The hero and the skill for whom it is worth it.</summary>
    void ShowPrizes()
    {
        var leader = TableMgr.Tables.TbLeader.Get(TableMgr.Tables.TbProps.Get(rewards.ShowRole).Index);
        TableMgr.Tables.TbUnitStyle.Get(leader.UnitStyleId).SetSpine(Comps.mSpineLeader);
        SpriteLoadHelper.LoadGrade(Comps.mImgQuality, leader.Quality);
        Comps.mTmpLeaderName.Value = L10nHelper.Text(leader.Name);
        var item = TableMgr.Tables.TbProps.Get(rewards.ShowSkill);
        var skill = TableMgr.Tables.TbSkill.Get(item.Index);
        Comps.mRewardPropCompsSkill.SetProp(item, 1);
        Comps.mRewardPropCompsSkill.mTmpNum.Value = "";
        Comps.mRewardPropCompsSkill.SetClick(() => UniWindowHelper.ShowResTips(item.Id, Comps.mRewardPropCompsSkill.Root.WorldPosition));
        Comps.mTmpSkillName.Value = L10nHelper.Text(skill.Name);
        Comps.mTmpSkillQuality.Value = L10nHelper.Text(SkillText, skill.Rarity.GetLanguage());
    }

    static bool CanTake(int amount) => DataMgr.Inst.GetTotalIapNum() >= amount && !DataMgr.Inst.IsReceivedTotalRechargeRewards(amount);

    void Fill()
    {
        var hasGift = !DataMgr.Inst.Data.TotalRechargeData.GotDailyFreeItem;
        Comps.mRewardPropCompsFree.SetProp(rewards.FreeItem.Id, rewards.FreeItem.Num);
        Comps.mImgFree.Sprite = Templates.Sprites?.Invoke(hasGift ? "kit/row-claimable" : "kit/row-claimed");
        Comps.mBtnFree.Node.SetActive(hasGift);
        Comps.mTransFreeTaken.SetActive(!hasGift);
        Comps.mTmpTotal.Value = L10nHelper.Text(PaidText, DataMgr.Inst.GetTotalIapNum());
        Comps.mLVSRectRows.Show<RechargeRewardComps>(rewards.Rewards.Count, (cell, i) => Fill(cell, rewards.Rewards.Keys.ElementAt(i)));
    }

    void Fill(RechargeRewardComps cell, int amount)
    {
        var (paid, isTaken, canTake, items) = (DataMgr.Inst.GetTotalIapNum(), DataMgr.Inst.IsReceivedTotalRechargeRewards(amount), CanTake(amount), rewards.Rewards[amount]);
        cell.mTmpdesc.Value = L10nHelper.Text(PaidText, amount);
        cell.mSliderProgress.Value = Math.Clamp((float)paid / amount, 0, 1);
        if (paid < amount) cell.mTmpProgress.Write($"{paid}/{amount}");
        else cell.mTmpProgress.Value = L10nHelper.Text(ReachedText);
        for (var i = 0; i < cell.mRewardPropCompsItemList.Count; i++)
        {
            var reward = cell.mRewardPropCompsItemList[i];
            reward.Root.SetActive(i < items.Count);
            if (i >= items.Count) continue;
            var item = items[i];
            reward.SetProp(item.Id, item.Num);
            reward.SetClick(() => UniWindowHelper.ShowResTips(item.Id, reward.Root.WorldPosition));
        }
        cell.mImgRow.Sprite = Templates.Sprites?.Invoke(canTake ? "kit/row-claimable" : isTaken ? "kit/row-claimed" : "kit/row");
        cell.mImgReceive.Sprite = Templates.Sprites?.Invoke(canTake ? "kit/button-green-small" : "kit/button-gray-small");
        cell.mBtnReceive.Node.SetActive(!isTaken);
        cell.mBtnReceive.onClick = canTake ? () => claims.Run(() => Take(amount)) : null;
        cell.mTransReceived.SetActive(isTaken);
        if (canTake) cell.mRedPointCompsRedPoint.Show(RedDotType.RedDot);
        else cell.mRedPointCompsRedPoint.Hide();
    }

    async Task TakeGift()
    {
        await DataMgr.Inst.GetTotalRechargeFreeItem();
        Fill();
    }

    async Task Take(int amount)
    {
        await DataMgr.Inst.ReceiveTotalRechargeRewards(amount);
        Fill();
    }

}
