namespace Halvost.UI;

/// <summary>Three packs of a first purchase, each with gifts on three days.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIFirstCharge : UIPopup<UIFirstChargeComps>
{
    public sealed record Args(int Pack) : WindowArgs<UIFirstCharge>;

    const int DayText = 5022207;

    static readonly Color grey = new(0.5f, 0.5f, 0.5f);

    static List<CfgFirstChargeGift> Gifts => TableMgr.Tables.TbFirstChargeGift.DataList;

    TabGroup tabs = null!;
    IReadOnlyList<CfgShopItem> packShopItemCfgs = null!;
    int packIndex, packRoleId;

    static bool IsBought(CfgFirstChargeGift gift) => DataMgr.Inst.GetPropsNum(gift.Id).Sign > 0;

    protected override void OnCreate()
    {
        base.OnCreate();
        packShopItemCfgs = TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.FirstCharge);
        tabs = new TabGroup(Comps.mBtntabList, Select);
        Comps.mBtnBuy.onClick = () => ShopItemExt.HandlerShopItem(packShopItemCfgs[packIndex]);
        Comps.mBtnInfo.onClick = () => UniWindowHelper.OpenWindowAsync(new UIPassCardLeaderInfo.Args(packRoleId));
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Listen<SystemUnLockChange>(_ => RefreshTabs());
        Listen<FirstChangeBuySuccessEvent>(_ => Refresh());
        Listen<ShopItemBuySuccessEvent>(_ => Refresh());
        Listen<ShopDataChangeEvent>(_ => Refresh());
        FirstChargeService.Inst.See();
        UniWindowHelper.GetWindow<UIMain>()?.RefFirstGift();
        // Who has the first sees the next.
        packIndex = Math.Max(0, FirstChargeService.Inst.FirstOnOffer);
        Refresh();
        if (Given<Args>() is { Pack: >= 0 and var asked } && asked < Gifts.Count) Select(asked);
    }

    void Refresh()
    {
        RefreshTabs();
        RefreshPack();
    }

    void RefreshTabs()
    {
        for (var i = 0; i < Gifts.Count; i++)
        {
            var isLocked = SystemUnLockMgr.Inst.CheckSystemIsLocked(Gifts[i].SystemType);
            Comps.mImgLockList[i].Node.SetActive(isLocked);
            Comps.mTmptabList[i].Color = isLocked ? grey : Color.White;
        }
    }

    void Select(int index)
    {
        if (SystemUnLockMgr.Inst.CheckSystemIsLocked(Gifts[index].SystemType, out var tip)) ShowCommonTipsEvent.SendEventMessage(tip);
        else packIndex = index;
        RefreshPack();
    }

    void RefreshPack()
    {
        tabs.Show(packIndex);
        for (var i = 0; i < Comps.mTransBannerList.Count; i++) Comps.mTransBannerList[i].SetActive(i == packIndex);
        var (item, gift) = (packShopItemCfgs[packIndex], Gifts[packIndex]);
        packRoleId = 0;
        for (var day = 0; day < Comps.mFirstChargeRewardsCompsRewardsList.Count; day++)
        {
            var (row, rewards) = (Comps.mFirstChargeRewardsCompsRewardsList[day], gift.DailyRewards.ElementAtOrDefault(day) ?? []);
            row.Root.SetActive(rewards.Count > 0);
            row.Show(rewards, DataMgr.Inst.DailyRewardsHasGot(gift.Id, day + 1));
            row.mTmpDay.Value = L10nHelper.Text(DayText, day + 1);
            if (rewards.Find(static reward => reward.CfgProps.Type == PropsType.Leader) is { } leader) packRoleId = leader.CfgProps.Index;
        }
        ShowFigure(gift);
        Comps.mBtnInfo.Node.SetActive(packRoleId != 0);
        Comps.mTmpPrice.Value = item.GetSdkPrice();
        Comps.mTmpTitle.Value = L10nHelper.Text(item.Name);
        Comps.mBtnBuy.Node.SetActive(!IsBought(gift));
        Comps.mTransOwned.SetActive(IsBought(gift));
    }

    /// <summary>The most wonderful thing of the pack stands on the banner: a hero, an outfit or a pet.</summary>
    void ShowFigure(CfgFirstChargeGift gift)
    {
        var (figure, tables) = (Comps.mSpineFigures[packIndex], TableMgr.Tables);
        foreach (var thing in gift.DailyRewards.SelectMany(static day => day).Select(static reward => reward.CfgProps))
        {
            var (style, skin) = thing.Type switch
            {
                PropsType.Leader => (tables.TbLeader.Get(thing.Index).UnitStyleId, null),
                PropsType.LeaderSkin when tables.TbLeaderSkin.GetOrDefault(thing.Id) is { } outfit => (tables.TbLeader.Get(outfit.LeaderId).UnitStyleId, outfit.SkinName),
                PropsType.Pet when tables.TbPet.GetOrDefault(thing.Index) is { } pet => (pet.UnitStyleId, null),
                _ => (0, null),
            };
            if (style == 0) continue;
            tables.TbUnitStyle.Get(style).SetSpine(figure, skin);
            Comps.mTmpText[packIndex].Value = L10nHelper.Text(thing.Name);
            return;
        }
    }
}

public sealed partial class FirstChargeRewardsComps
{
    internal void Show(IReadOnlyList<Item> rewards, bool isGot)
    {
        ShopItemExt.SetItemShopQualityBoxPropCompsItemList(mItemPropNumCompsRewardsList, rewards);
        mTransMark.SetActive(isGot);
        SpriteLoadHelper.LoadSprite(mImgGround, isGot ? "kit/row-claimed" : "kit/row");
    }
}
