namespace Halvost.UI;

// The cells of the privilege shop.

public sealed partial class PerkBtnComps
{
    public const int ClaimedText = 5000007, BoughtText = 5022105;

    /// <summary>Costs money.</summary>
    public void Buy(CfgShopItem item) => Show("kit/button-gold", item.GetSdkPrice(), false, () => ShopItemExt.HandlerShopItem(item));

    /// <summary>Is there to be taken.</summary>
    public void Claim(Action claim) => Show("kit/button-green", L10nHelper.Text(TextId.Claim), true, claim);

    /// <summary>Nothing is left to do.</summary>
    /// <param name="isOnColour">The ground is a coloured card, not paper.</param>
    public void Done(int text, bool isOnColour = false)
    {
        mBtnBuy.Node.SetActive(false);
        mTransDone.SetActive(true);
        mTmpDone.Value = L10nHelper.Text(text);
        if (!isOnColour) return;
        SpriteLoadHelper.LoadSprite(mImgDone, "kit/stamp@white");
        mTmpDone.Color = Color.White;
    }

    void Show(string ground, string text, bool hasBadge, Action press)
    {
        mBtnBuy.Node.SetActive(true);
        mTransDone.SetActive(false);
        SpriteLoadHelper.LoadSprite(mImgBuy, ground);
        mTmpPrice.Value = text;
        if (hasBadge) mRedPointCompsBuy.Show(RedDotType.RedDot);
        else mRedPointCompsBuy.Hide();
        mBtnBuy.onClick = press;
    }
}

static class PerkCells
{
    /// <summary>Free once a day.</summary>
    /// <returns>Whether it is still to be had today.</returns>
    public static bool ShowFree(this PerkBtnComps button, CfgShopItem item, Image? ground = null)
    {
        var isOpen = DataMgr.Inst.ShopAllowBuy(item);
        if (isOpen) button.Claim(() => Take(item));
        else button.Done(PerkBtnComps.ClaimedText);
        if (ground is not null) SpriteLoadHelper.LoadSprite(ground, isOpen ? "kit/row-claimable" : "kit/row-claimed");
        return isOpen;
    }

    /// <summary>The cell of a free thing takes it as long as it is there, and tells what it is afterwards.</summary>
    public static void ShowFree(this RewardPropComps cell, CfgShopItem item)
    {
        var (thing, isOpen) = (item.ShopItems[0], DataMgr.Inst.ShopAllowBuy(item));
        cell.SetProp(thing.Id, thing.Num);
        cell.SetRec(isOpen);
        cell.SetClick(() =>
        {
            if (DataMgr.Inst.ShopAllowBuy(item)) Take(item);
            else UniWindowHelper.ShowResTips(thing.Id, cell.Root.WorldPosition);
        });
    }

    static void Take(CfgShopItem item)
    {
        if (DataMgr.Inst.ShopAllowBuy(item)) ShopItemExt.HandlerShopItem(item);
    }

    public static void ShowThings(this IReadOnlyList<RewardPropComps> cells, IReadOnlyList<Item> things)
    {
        for (var i = 0; i < cells.Count; i++)
        {
            var cell = cells[i];
            cell.Root.SetActive(i < things.Count);
            if (i >= things.Count) continue;
            var thing = things[i];
            cell.SetProp(thing.Id, thing.Num);
            cell.SetClick(() => UniWindowHelper.ShowResTips(thing.Id, cell.Root.WorldPosition));
        }
    }

    /// <summary>Each thing leaves from the cell that shows it; what a mystery turned into, from the first.</summary>
    public static void FlyFrom(this IReadOnlyCollection<Buf.DeltaProps> drops, IReadOnlyList<RewardPropComps> cells, IReadOnlyList<Item> things)
    {
        foreach (var drop in drops)
        {
            var place = things.ToList().FindIndex(thing => thing.Id == drop.Id);
            drop.Handler(cells[place >= 0 && place < cells.Count ? place : 0].Root);
        }
    }

}
