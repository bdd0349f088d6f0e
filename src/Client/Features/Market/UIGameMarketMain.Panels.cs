using Cfg.Market;

namespace Halvost.UI;

// What the market can learn, its tasks, and its shop.
public sealed partial class UIGameMarketMain
{
    const int TitleAbility = 840002, TitleRenown = 840004, ProgressText = 840008, RefreshText = 5000022, NewGoodsText = 840010, FrontQuestText = 840024;

    readonly OneAtATime refreshes = new();

    static CfgAdConfig RefreshAd => TableMgr.Tables.TbAdConfig.GetByAdType(AdType.MarketShopRefresh)!;

    /// <summary>Videos that still bring new goods today.</summary>
    static int RefreshesLeft => DataMgr.Inst.GetAd(AdType.MarketShopRefresh, out var ad, out var seen, out _, out _) ? ad!.AdTimesLimit - seen : 0;

    void CreatePanels()
    {
        Comps.mBtnRefresh.onClick = () =>
        {
            if (RefreshesLeft > 0) Videos.Watch(this, RefreshAd!);
        };
        Comps.mBtnRefreshGem.onClick = () => refreshes.Run(() => Buy(() => Store.TryRefreshMarketShopItems(isPaidWithGems: true), () => RefreshTab(ShopTab)), OneAtATime.Rest);
    }

    void OpenTab(int index)
    {
        if (index == ExitTab)
        {
            Close();
            return;
        }
        for (var i = 0; i < tabs.Length; i++)
        {
            var tab = Comps.mMarketTabCompsItemList[i];
            Tween.Kill(tab.mTransSelect);
            if (i != index) tab.mTransSelect.LocalScale = default;
            else if (curIndex != index) tab.mTransSelect.DoScale(1, 0.2).SetEase(Ease.OutBack);
            else tab.mTransSelect.LocalScale = new(1);
        }
        curIndex = index;
        Comps.mTmpTitle.Value = L10nHelper.Text(index == AbilityTab ? TitleAbility : TitleRenown);
        Comps.mLVSRectAbility.Node.SetActive(index == AbilityTab);
        Comps.mLVSRectTask.Node.SetActive(index == QuestTab);
        Comps.mTmpQuestProgress.Node.SetActive(index == QuestTab);
        Comps.mTransShop.SetActive(index == ShopTab);
        Comps.mTmpShopRefreshTime.Node.SetActive(index == ShopTab);
        Comps.mTransEmpty.SetActive(false);
        if (index == ShopTab) ShowShopTime();
        RefreshTab(index);
    }

    /// <summary>Shows the tab as it is now, if it is the open one.</summary>
    void RefreshTab(int index)
    {
        if (index != curIndex) return;
        switch (index)
        {
            case AbilityTab: RefreshAbilities(); break;
            case QuestTab: RefreshQuestView(); break;
            case ShopTab: RefreshShopItems(); break;
        }
    }

    void RefreshAbilities()
    {
        var left = TableMgr.Tables.TbMarketAbility.DataList.FindAll(ability => !Data.Ability.Contains(ability.Id));
        Comps.mLVSRectAbility.Show<MarketAbilityComps>(left.Count, (row, i) => row.Init(left[i]));
        Comps.mTransEmpty.SetActive(left.Count == 0);
    }

    // ---- tasks ----

    void RefreshQuestView()
    {
        var (all, taken) = (TableMgr.Tables.TbMarketQuest.DataList, Data.CompletedQuestIds);
        List<CfgMarketQuest> quests = [.. all.OrderBy(quest => taken.Contains(quest.Id)).ThenBy(quest => quest.Id)];
        Comps.mLVSRectTask.Show<MarketQuestComps>(quests.Count, (row, i) => row.Init(quests[i], (quest, from) => Claim(quest, from).Forget()));
        Comps.mTmpQuestProgress.Value = L10nHelper.Text(ProgressText, taken.Count, all.Count);
    }

    async Task Claim(CfgMarketQuest quest, Node from)
    {
        if (!Data.IsQuestOpen(quest))
        {
            ShowCommonTipsEvent.SendEventMessage(FrontQuestText);
            return;
        }
        if (isBuying) return;
        isBuying = true;
        var place = Camera.Main!.WorldToScreen(from.WorldPosition);
        try
        {
            if (await Store.GetMarketQuestRewards(quest) is not var (item, number)) return;
            SounndPlayEvent.SendEventMessage(SoundType.CommonGetReward);
            var row = TableMgr.Tables.TbProps.Get(item);
            // A portrait is kept elsewhere: it shows itself where it was won.
            if (row.Type == PropsType.MarketPoint) FloatItemEvent.SendEventMessage(row.Type, row.Index, place, (number + 29) / 30, number, topShow: true);
            else FloatPropNumEvent.SendEventMessage(row.Type, row.Index, place, number, 0, topShow: true);
        }
        finally { isBuying = false; }
    }

    // ---- shop ----

    void ShowShopTime()
    {
        Store.RenewMarketGoods();
        this.CountDown(Comps.mTmpShopRefreshTime, TimeHelper.Tomorrow, left => L10nHelper.Text(NewGoodsText, TimeHelper.InWords(left)), () =>
        {
            ShowShopTime();
            RefreshTab(ShopTab);
        });
    }

    void RefreshShopItems()
    {
        var goods = Data.ShopItems;
        for (var i = 0; i < Comps.mMarketProductCompsProductList.Count; i++)
        {
            var (index, cell) = (i, Comps.mMarketProductCompsProductList[i]);
            cell.Root.SetActive(i < goods.Count);
            if (i < goods.Count) cell.Init(goods[i], () => BuyGoods(index, cell).Forget());
        }
        Comps.mTmpRefreshGemPrice.ShowPrice(PropsType.Gem, Data.RefreshCost(), Store.GetPropsNum(PropsType.Gem));
        var left = RefreshesLeft;
        Comps.mBtnRefresh.Node.Get<Image>()!.Sprite = Templates.Sprites?.Invoke(left > 0 ? "kit/button-green" : "kit/button-gray");
        Comps.mTmpRefresh.Value = $"{L10nHelper.GetLanguage(RefreshText)} {Math.Max(0, left)}/{RefreshAd.AdTimesLimit}";
    }

    Task BuyGoods(int index, MarketProductComps cell)
    {
        IReadOnlyList<Buf.DeltaProps>? goods = null;
        return Buy(async () => (goods = await Store.BuyMarketShopItem(index)) is not null, () => goods!.Handler(cell.mImgIcon.Node));
    }

    public void OnAdReward(AdType adType)
    {
        if (adType == AdType.MarketShopRefresh) TakeNewGoods().Forget();
    }

    async Task TakeNewGoods()
    {
        if (!await Store.TryRefreshMarketShopItems(isPaidWithGems: false)) return;
        Store.AddAdCount(AdType.MarketShopRefresh, false);
        if (IsOpen) RefreshTab(ShopTab);
    }
}
