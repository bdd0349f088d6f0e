namespace Halvost.UI;

/// <summary>
/// The shop. User data: the page to open, 10 for the summons, 11 for the gifts, 12 for gems, 13 for what stardust buys;
/// anything else opens the summons.
/// </summary>
[Window(Constants.UIBottomOrder, fullScreen: true)]
public sealed partial class UIShop : UIWindow<UIShopComps>
{
    public const int ShopGetItem_Skill = 0, ShopGetItem_Pet = 1, ShopGetItem_Equip = 2;
    const int FirstPage = 10, SummonPage = 0, GiftPage = 1, GemPage = 2, SpecialPage = 3;

    /// <summary>What the resource bar and others open when somebody wants gems.</summary>
    public const int GemPageJump = FirstPage + GemPage;

    TabGroup tabs = null!;

    /// <summary>The page that is shown.</summary>
    public int SelectIndex => Math.Max(0, tabs.Index);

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
        Listen<PropsNumUpdateEvent>(e =>
        {
            RefreshTickets(e.Cfg.Type);
            if (e.Cfg.Type == PropsType.StarAsh) RefreshStarAsh();
        });
        Listen<UIResNumUpdateEvent>(e =>
        {
            if (e.Type == PropsType.Gem) RefBtnGetStatue();
        });
        InitShop();
        RefreshStarAsh();
        var page = UserData is int asked ? asked - FirstPage : SummonPage;
        tabs.Select(page is >= SummonPage and <= SpecialPage ? page : SummonPage);
    }

    protected override void OnClose()
    {
        EndPanels();
        EndOffers();
    }

    void ShowPage()
    {
        Node[] nodes = [Comps.mTransSummons, Comps.mSRectGifts.Node, Comps.mTransGems, Comps.mTransSpecial];
        for (var i = 0; i < nodes.Length; i++) nodes[i].SetActive(i == SelectIndex);
        Comps.mSRectGifts.VerticalPosition = 1;
        RefreshPage();
        UIShopTabClickEvent.SendEventMessage(SelectIndex);
    }

    void RefreshPage()
    {
        switch (SelectIndex)
        {
            case GiftPage: RefGift(); break;
            case GemPage: RefPageDayWeek(); break;
            case SpecialPage: RefSpecial(); break;
        }
    }

    void OnShopChange()
    {
        for (var i = 0; i < Panels.Count; i++) RefAdBtn(i);
        RefreshPage();
        RefBtnGetStatue();
    }
}
