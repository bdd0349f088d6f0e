namespace Halvost.UI;

// What those in use are together.
public abstract partial class UILoadout<T>
{
    void RefreshFamilies()
    {
        var (cells, next) = (Comps.mSkillStrategyNumCompsActiveStrategyList, 0);
        foreach (var (family, points) in Loadout.UsedFamilies)
        {
            if (next >= cells.Count) break;
            var cell = cells[next++];
            cell.Show(family, points, FamilyFrame);
            cell.mBtnRarity.onClick = () => Comps.ShowFamily(cell.mImgIcon, family, points, Loadout, Loadout.IsUsing);
        }
        Comps.mTmpNoStrategy.Node.SetActive(next == 0);
        for (; next < cells.Count; next++)
        {
            (cells[next].StrategyType, cells[next].mBtnRarity.onClick) = (0, null);
            cells[next].Root.SetActive(false);
        }
    }

    protected abstract RarityType FamilyFrame { get; }

    /// <summary>A slot has changed. The sign of the new one's family flies to the family that it adds to.</summary>
    protected void OnSlotChanged(int slot, int id)
    {
        RefreshAll();
        if (id == 0 || Loadout.FamilyOf(Loadout.Member(id)) is not { } family) return;
        if (Comps.mSkillStrategyNumCompsActiveStrategyList.Find(cell => cell.StrategyType == family.Id && cell.Root.ActiveSelf) is not { } target) return;
        var icon = Comps.mImgFloatStrategyIcon;
        Tween.Kill(icon.Node);
        SpriteLoadHelper.LoadSprite(icon, family.IconPath);
        icon.Node.SetActive(true);
        icon.Node.WorldPosition = SlotIcon(slot).Node.WorldPosition;
        // The row has just been filled anew: its cells stand in their places after the next layout.
        Layout.Now(target.Root.Parent!);
        icon.Node.DoMove(target.mImgIcon.Node.WorldPosition, 1).OnComplete(() => icon.Node.SetActive(false));
    }
}
