namespace Halvost.UI;

/// <summary>The hero who comes with a first purchase.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIShopRreview : UIPopup<UIShopRreviewComps>
{
    public sealed record Args(int LeaderId) : WindowArgs<UIShopRreview>;

    int _leaderId;

    static bool CanClaim => GoodsMgr.Inst.IsFirstBuyAllowRec() && !GoodsMgr.Inst.IsFirstBuyOwned();

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnInfo.onClick = () => UniWindowHelper.OpenWindowAsync(new UIPassCardLeaderInfo.Args(_leaderId));
        Comps.mBtnGet.onClick = OnBtnGetClicked;
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        _leaderId = Given<Args>()!.LeaderId;
        var leader = TableMgr.Tables.TbLeader.Get(_leaderId);
        TableMgr.Tables.TbUnitStyle.Get(leader.UnitStyleId).SetSpine(Comps.mSpineLeader);
        Comps.mSpineLeader.SetAnimation(0, "idle", true);
        SpriteLoadHelper.LoadSprite(Comps.mImgQuality, $"Assets/Res/Textures/UI/Common/icon_grade_{leader.Quality}.png");
        Comps.mTmpName.Value = L10nHelper.Text(leader.Name);
        RefreshButtons();
    }

    void RefreshButtons()
    {
        Comps.mTmpTips.Node.SetActive(!GoodsMgr.Inst.IsFirstBuyOwned());
        Comps.mBtnGet.Node.SetActive(CanClaim);
        Comps.mBtnGray.Node.SetActive(!CanClaim);
        Comps.mBtnClose.Node.SetActive(!CanClaim);
    }

    void OnBtnGetClicked()
    {
        if (!CanClaim) return;
        UniWindowHelper.OpenWindowAsync(new UILeaderNewObtain.Args(_leaderId));
        RefreshButtons();
        ShopFirstBuyRecEvent.SendEventMessage();
    }
}
