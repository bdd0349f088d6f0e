/*
 * Holds the two windows that sell the pass: one compares both passes with their prices, rules and
 * contents, the other presents the hero. The preview leads on to the hero's details and, for a
 * player without a pass, to the comparison. Purchases are handed to ShopItemExt, and each window
 * listens for the success event and closes once the player has a pass. If he owned the hero
 * before, the comparison shows gems in his place, both in the hero cells and in the first rule.
 */
namespace Halvost.UI;

/// <summary>Both passes beside each other.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIPassCardDetail : UIPopup<UIPassCardDetailComps>
{
    const int TipText = 822002, AllText = 823001, InsteadText = 5016021;

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Listen<ShopItemBuySuccessEvent>(_ =>
        {
            // The event comes for other purchases as well, so ownership is checked before closing.
            if (DataMgr.Inst.IsBuyPassCard()) Close();
        });
        Comps.mTmpTip2.Value = L10nHelper.Text(TipText, L10nHelper.GetLanguage(AllText));
        var (high, plus) = (PassOffers.Of(PropsType.PremiumPass), PassOffers.Of(PropsType.PremiumPassPlus));
        PassOffers.Show(high, Comps.mTmphighBtnTxt, Comps.mTmpIapPriceH, Comps.mTransvauleH, Comps.mTmpDisCountH);
        PassOffers.Show(plus, Comps.mTmpplusBtnTxt, Comps.mTmpIapPriceP, Comps.mTransvauleP, Comps.mTmpDisCountP);
        ShowRules(Comps.mItemPassCardRuleCompshighList, high.PriceDes);
        ShowRules(Comps.mItemPassCardRuleCompsplusList, plus.PriceDes);
        // Starts at the second item, as the first is the one that names the offer. With 4 items,
        // cells 0 to 2 show items 1 to 3 and any further cells are hidden.
        for (var i = 0; i < Comps.mItemPassCardPropCompspluspropList.Count; i++)
        {
            var (cell, thing) = (Comps.mItemPassCardPropCompspluspropList[i], plus.ShopItems.ElementAtOrDefault(i + 1));
            cell.Root.SetActive(thing is not null);
            if (thing is not null) Show(cell, thing);
        }
        // Someone who has the hero sees Keepsakes.Gems gems here, the same number that ShowRules
        // puts into its text.
        foreach (var cell in Comps.mItemPassCardPropCompsHeroes) Show(cell, HasHero ? new() { Id = TableMgr.Tables.TbProps.Get(PropsType.Gem, 0)!.Id, Num = Keepsakes.Gems } : Hero);
        Comps.mBtnHight.onClick = () => ShopItemExt.HandlerShopItem(high);
        Comps.mBtnPlus.onClick = () => ShopItemExt.HandlerShopItem(plus);
    }

    /// <summary>
    /// A single thing shows no number; larger amounts are formatted by the prop's type.
    /// </summary>
    static void Show(ItemPassCardPropComps cell, Item thing)
    {
        SpriteLoadHelper.LoadSprite(cell.mImgicon, thing.CfgProps.Icon);
        SpriteLoadHelper.LoadRarityBg(cell.mImgRarity, thing.CfgProps.Rarity);
        cell.mTmplv.Value = thing.Num == 1 ? "" : Amounts.InCell(thing.CfgProps.Type, thing.Num);
        cell.mBtnEquip.onClick = () => UniWindowHelper.ShowResTips(thing.Id, cell.Root.WorldPosition);
    }

    /// <summary>The first rule is about him.</summary>
    static Item Hero => TableMgr.Tables.TbPassCard.DataList[0].HighReward;

    /// <summary>He comes only once, and the pass every season.</summary>
    static bool HasHero => DataMgr.Inst.HasKeepsake(Hero.CfgProps);

    static void ShowRules(IReadOnlyList<ItemPassCardRuleComps> cells, IReadOnlyList<int> texts)
    {
        // Cells without a text are hidden, and texts beyond the last cell are not shown.
        for (var i = 0; i < cells.Count; i++)
        {
            cells[i].Root.SetActive(i < texts.Count);
            if (i < texts.Count) cells[i].mTmptxt.Value = L10nHelper.Text(texts[i]);
        }
        // Has to follow the loop, which would otherwise write the ordinary first rule over it. It
        // needs at least one cell.
        if (HasHero) cells[0].mTmptxt.Value = L10nHelper.Text(InsteadText, Keepsakes.Gems, L10nHelper.Text(Hero.CfgProps.Name));
    }
}

/// <summary>The hero who comes with the pass.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIPassCardPreview : UIWindow<UIPassCardPreviewComps>
{
    public sealed record Args(int LeaderId) : WindowArgs<UIPassCardPreview>;

    /// <summary>
    /// Read when the info button is tapped, not when it is wired, so the one handler from OnCreate
    /// follows the hero of the latest refresh.
    /// </summary>
    int _leaderId;

    protected override void OnCreate()
    {
        Comps.mBtnClose.onClick = Close;
        Comps.mBtnInfo.onClick = () => UniWindowHelper.OpenWindowAsync(new UIPassCardLeaderInfo.Args(_leaderId));
        Comps.mBtnHight.onClick = () => UniWindowHelper.OpenWindowAsync<UIPassCardDetail>();
    }

    protected override void OnRefresh()
    {
        Listen<ShopItemBuySuccessEvent>(_ =>
        {
            if (DataMgr.Inst.IsBuyPassCard()) Close();
        });
        // Args are required; opening the window without them throws here.
        _leaderId = Given<Args>()!.LeaderId;
        var leader = TableMgr.Tables.TbLeader.Get(_leaderId);
        TableMgr.Tables.TbUnitStyle.Get(leader.UnitStyleId).SetSpine(Comps.mSpineLeader);
        SpriteLoadHelper.LoadGrade(Comps.mImgQuality, leader.Quality);
        Comps.mTmpName.Value = L10nHelper.Text(leader.Name);
        // With a pass in hand the buy button is hidden, and its offer is not looked up at all.
        var hasPass = DataMgr.Inst.IsBuyPassCard();
        Comps.mBtnHight.Node.SetActive(!hasPass);
        if (!hasPass) PassOffers.Show(PassOffers.Of(PropsType.PremiumPass), Comps.mTmphighBtnTxt, Comps.mTmpIapPriceH, Comps.mTransvauleH, Comps.mTmpDisCountH);
        Comps.mDAnimAnimRoot.Restart();
    }
}
