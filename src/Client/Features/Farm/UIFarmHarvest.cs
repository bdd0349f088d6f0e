namespace Halvost.UI;

/// <summary>What a harvest or a theft has brought.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIFarmHarvest : UIWindow<UIFarmHarvestComps>
{
    /// <param name="VipDrops">What the gifts of the club added.</param>
    public sealed record Args(RepeatedField<DeltaProps> Drops, RepeatedField<DeltaProps> VipDrops, bool IsLoot) : RewardArgs<UIFarmHarvest>([.. Drops.Drop2List(), .. VipDrops.Drop2List()]);

    const int harvestText = 5006031, lootText = 5006032;

    RepeatedField<DeltaProps> drops = [], vipDrops = [];

    protected override bool IsSeeThrough => true;

    protected override void OnCreate() => Comps.mBtnHarvest.Ends(Close);

    protected override void OnRefresh()
    {
        (drops, vipDrops, var isLoot) = Given<Args>()!;
        Comps.mTmpHarvestTitle.Value = L10nHelper.Text(isLoot ? lootText : harvestText);
        var used = 0;
        foreach (var (item, isVip) in drops.Select(drop => (drop, false)).Concat(vipDrops.Select(drop => (drop, true))))
        {
            var row = TableMgr.Tables.TbProps.Get(item.Id);
            if (used == Comps.mFlowerCellCompsFlowerList.Count || row.Type is not (>= PropsType.FlowerUncommon and <= PropsType.FlowerMythic) && !(isVip && row.Type == PropsType.Seed)) continue;
            var cell = Comps.mFlowerCellCompsFlowerList[used++];
            cell.Root.SetActive(true);
            cell.mRewardPropCompsItem.SetProp(row, ExternalTypeUtil.TryParse(item.Num, out var number) ? number : 0);
            cell.mTransbuffSeed.SetActive(isVip && row.Type == PropsType.Seed);
            cell.mTransbuffGuard.SetActive(isVip && row.Type != PropsType.Seed);
        }
        for (; used < Comps.mFlowerCellCompsFlowerList.Count; used++) Comps.mFlowerCellCompsFlowerList[used].Root.SetActive(false);
        Sound.Play("FarmHarvest", "UI", 256);
    }

    /// <summary>Everything flies to where it is kept, also what had no cell.</summary>
    protected override void OnClose()
    {
        drops.Handler(Comps.mBtnHarvest.Node);
        vipDrops.Handler(Comps.mBtnHarvest.Node);
    }
}
