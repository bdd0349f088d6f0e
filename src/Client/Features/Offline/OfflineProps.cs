namespace Halvost.UI;

/// <summary>What idling has brought beside money.</summary>
static class OfflineProps
{
    const double FirstDelay = 0.25, Delay = 0.05, Grow = 0.1;

    /// <summary>The rarest first; they appear one after the other.</summary>
    public static void Show(IReadOnlyList<RewardPropComps> cells, MapField<int, int> props)
    {
        var items = props.Select(p => (Row: TableMgr.Tables.TbProps.Get(p.Key), Count: p.Value)).OrderByDescending(p => p.Row.Rarity).ThenBy(p => p.Row.Id).ToList();
        for (var i = 0; i < cells.Count; i++)
        {
            var cell = cells[i];
            Tween.Kill(cell.mBtnInfo.Node);
            cell.Root.SetActive(i < items.Count);
            if (i >= items.Count) continue;
            var (row, count) = items[i];
            cell.SetProp(row, count);
            cell.SetClick(() => UniWindowHelper.ShowResTips(row.Id, cell.Root.WorldPosition));
            cell.mBtnInfo.Node.LocalScale = default;
            cell.mBtnInfo.Node.DoScale(1, Grow).SetEase(Ease.Linear).SetDelay(FirstDelay + Delay * i);
        }
    }
}
