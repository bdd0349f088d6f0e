namespace Halvost.UI;

/// <summary>Tells beside a tapped icon what the item is, or what a chest of fixed content holds.</summary>
[Window(Constants.UIMiddleTopOrder)]
public sealed class UIBoxResTip : UIWindow<UIBoxResTipComps>
{
    /// <param name="Point">As the sheet of all windows counts it.</param>
    public sealed record Args(Vector2 Point, CfgProps Item) : WindowArgs<UIBoxResTip>;

    const float Gap = 40, Margin = 10;

    BoxTipComps Tip => Comps.mBoxTipCompsSubBoxTip;

    protected override void OnCreate()
    {
        Comps.mOBtnClose.Gives = false;
        Comps.mOBtnClose.onClick = Close;
        Comps.mEventTClose.OnBeginDragged = _ => Close();
    }

    protected override void OnRefresh()
    {
        var (point, item) = Given<Args>()!;
        var isChest = item.Type == PropsType.ActivityChest;
        Show(point, item, isChest && TableMgr.Tables.TbActivityChest.GetOrDefault(item.Index) is { RollType: RollType.Drop } chest ? chest.DropList : null);
        UniWindowHelper.PlayWindowAnim(true, Tip.Root);
    }

    /// <param name="drops">What may be in it; without them the item's description shows.</param>
    internal void Show(Vector2 point, CfgProps item, List<Drops>? drops)
    {
        Tip.mTmptitle.Value = L10nHelper.Text(item.Name);
        SpriteLoadHelper.LoadSprite(Tip.mImgicon, item.Icon);
        Tip.mTranslayout.SetActive(drops is not null);
        Tip.mTransWords.SetActive(drops is null);
        Tip.mTmpContent.Value = item.Type == PropsType.Relic && DataMgr.Inst.GetRelicDesc(TableMgr.Tables.TbRelic.Get(item.Index)) is { Length: > 0 } deeds ? deeds : L10nHelper.Text(item.Desc);
        Tip.mTmpOwned.ShowOwned(item);
        if (drops is not null) ShowDrops(drops);
        Place(point);
    }

    void ShowDrops(List<Drops> drops)
    {
        for (var i = 0; i < Tip.mItemBoxPropIconNumCompsPropsList.Count; i++)
        {
            var cell = Tip.mItemBoxPropIconNumCompsPropsList[i];
            cell.Root.SetActive(i < drops.Count);
            if (i >= drops.Count) continue;
            var drop = drops[i].CfgProps;
            var chance = Amounts.Chance(drops[i].Possibility);
            cell.mTmpNum.Value = string.Create(CultureInfo.InvariantCulture, $"x{drops[i].Num}") + (chance == "" ? "" : $" ({chance})");
            SpriteLoadHelper.LoadRarityBg(cell.mImgRarity, drop.Rarity);
            SpriteLoadHelper.LoadSprite(cell.mImgicon, drop.Icon);
            cell.mBtnEquip.onClick = () => UniWindowHelper.ShowResTips(drop.Id, cell.Root.WorldPosition);
        }
    }

    /// <summary>Above the point, or below it where there is no room; always whole inside the window, with the arrow at the point.</summary>
    void Place(Vector2 point)
    {
        var box = Tip.mTransBox;
        var size = Layout.Now(box);
        var free = Math.Max(0, (Root.Width - size.X) / 2 - Margin);
        var x = Math.Clamp(point.X, -free, free);
        var isBelow = point.Y + size.Y + Gap > Comps.mTransTopFlag.LocalPosition.Y;
        Tip.Root.AnchoredPosition = new(x, isBelow ? point.Y - size.Y - 2 * box.AnchoredPosition.Y : point.Y);
        Tip.mTransArrow.SetActive(!isBelow);
        Tip.mTransArrow2.SetActive(isBelow);
        var side = size.X / 2 - 40;
        foreach (var arrow in (ReadOnlySpan<Node>)[Tip.mTransArrow, Tip.mTransArrow2])
            arrow.AnchoredPosition = new(Math.Clamp(point.X - x, -side, side), arrow.AnchoredPosition.Y);
    }
}
