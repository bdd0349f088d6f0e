using Cfg;

namespace Halvost.UI;

/// <summary>
/// The shop. User data: the page to open, 10 for the summons, 11 for the gifts, 13 for what stardust buys; anything else
/// opens the summons.
/// </summary>
[Window(Constants.UIBottomOrder, fullScreen: true)]
public sealed partial class UIShop : UIWindow<UIShopComps>
{
    public const int ShopGetItem_Skill = 0, ShopGetItem_Pet = 1, ShopGetItem_Equip = 2;
    const int FirstPage = 10, SummonPage = 0, GiftPage = 1, SpecialPage = 3;

    /// <summary>What each tab shows. Numbers of pages belong to whoever opens the shop.</summary>
    static readonly int[] pages = [SummonPage, GiftPage, SpecialPage];

    TabGroup tabs = null!;

    /// <summary>The page that is shown.</summary>
    public int SelectIndex => pages[Math.Max(0, tabs.Index)];

    protected override void OnCreate()
    {
        tabs = new TabGroup(Comps.mBtnTab, _ => ShowPage());
        CreatePanels();
    }

    protected override void OnRefresh()
    {
        this.BindRedDot(RedDotMgr.ShopGetAd, Comps.mRedPointCompsSummon[0]);
        this.BindRedDot(RedDotMgr.ShopDay, Comps.mRedPointCompsGift[0]);
        Listen<ShopItemBuySuccessEvent>(_ => OnShopChange());
        Listen<ShopDataChangeEvent>(_ => OnShopChange());
        Listen<UIShopGetCloseEvent>(e => OnSummonsSeen(e.Type));
        Listen<PropsNumUpdateEvent>(e => RefreshTickets(e.Cfg.Type));
        Listen<UIResNumUpdateEvent>(e =>
        {
            if (e.Type == PropsType.Gem) RefBtnGetStatue();
        });
        InitShop();
        var page = UserData is int asked ? asked - FirstPage : SummonPage;
        tabs.Select(Math.Max(0, Array.IndexOf(pages, page)));
    }

    protected override void OnClose() => EndPanels();

    void ShowPage()
    {
        var isSummon = SelectIndex == SummonPage;
        Comps.mTransSummons.SetActive(isSummon);
        Comps.mTransOffers.SetActive(!isSummon);
        if (!isSummon) ShowOffers(fromTop: true);
        UIShopTabClickEvent.SendEventMessage(SelectIndex);
    }

    void OnShopChange()
    {
        for (var i = 0; i < Panels.Count; i++) RefAdBtn(i);
        if (SelectIndex != SummonPage) ShowOffers(fromTop: false);
        RefBtnGetStatue();
    }
}
