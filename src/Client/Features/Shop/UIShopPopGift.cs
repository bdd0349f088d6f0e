namespace Halvost.UI;

/// <summary>Shows up to three packs of the first list of gifts, one after the other. One that is sold out makes room for the next.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIShopPopGift : UIWindow<UIShopPopGiftComps>
{
    const int Most = 3;

    readonly Dictionary<int, ItemShopPackageComps> _dictItem = [];

    static IEnumerable<CfgShopItem> OnOffer => TableMgr.Tables.TbCommon.Data.ShopGifts[0].Items_Ref.OfType<CfgShopItem>().Where(DataMgr.Inst.ShopAllowBuy);

    protected override bool IsSeeThrough => true;

    protected override void OnCreate() => Comps.mBtnClose.onClick = Close;

    protected override void OnRefresh()
    {
        Comps.mTransContent.DestroyChildren();
        _dictItem.Clear();
        Listen<ShopItemBuySuccessEvent>(_ => Renew());
        Listen<ShopDataChangeEvent>(_ => Renew());
        Renew();
    }

    void Renew()
    {
        foreach (var (id, cell) in _dictItem.ToArray())
        {
            var item = TableMgr.Tables.TbShopItem.Get(id);
            if (DataMgr.Inst.ShopAllowBuy(item))
            {
                cell.SetPackageData(item);
                continue;
            }
            _dictItem.Remove(id);
            cell.Root.Destroy();
        }
        foreach (var item in OnOffer.Where(item => !_dictItem.ContainsKey(item.Id)).Take(Most - _dictItem.Count).ToArray()) Add(item);
        if (_dictItem.Count == 0) Close();
    }

    void Add(CfgShopItem item)
    {
        var cell = _dictItem[item.Id] = ItemShopPackageComps.New(Comps.mTransContent);
        cell.SetPackageData(item);
        cell.Root.LocalScale = default;
        cell.Root.DoScale(1, 0.3).SetEase(Ease.OutBack).SetDelay(0.1 * (_dictItem.Count - 1));
    }
}
