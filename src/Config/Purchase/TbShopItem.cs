namespace Cfg.Purchase;

public sealed partial class TbShopItem
{
    static readonly List<CfgShopItem> none = [];

    readonly Dictionary<ShopItemPage, List<CfgShopItem>> byPage = [];

    /// <summary>The goods of a page, in the order in which they are shown.</summary>
    public IReadOnlyList<CfgShopItem> OfPage(ShopItemPage page) => byPage.GetValueOrDefault(page, none);

    partial void OnLoaded()
    {
        foreach (var row in DataList)
        {
            if (!byPage.TryGetValue(row.Page, out var rows))
                byPage[row.Page] = rows = [];
            rows.Add(row);
        }
    }
}
