namespace Halvost.Server;

/// <summary>The player's leaders.</summary>
sealed class RolesFeature : Feature
{
    public override void Create(Player player)
    {
        if (TableMgr.Tables.TbLeader.DataList.FirstOrDefault() is not { } first) return;
        player.Data.RoleData.UsingRoleId = player.Data.PlayerData.BaseData.LeaderId = first.Id;
        Own(player, first.Id);
    }

    /// <summary>Whoever holds a leader's item has him, wherever it came from.</summary>
    public override void Refresh(Player player)
    {
        foreach (var item in TableMgr.Tables.TbProps.OfType(PropsType.Leader))
            if (player.Bag.Count(item.Id).Sign > 0) Own(player, item.Index);
    }

    public override void After(Call call, Player player) => Refresh(player);

    static void Own(Player player, int id)
    {
        var roles = player.Data.RoleData.RolesDetail;
        if (!roles.ContainsKey(id)) roles[id] = new() { Id = id, Level = 1 };
    }

    /// <summary>Nobody pays for a leader whom he has.</summary>
    public override void Sell(Player player, CfgShopItem item)
    {
        if (item.Page != ShopItemPage.Unlock) return;
        foreach (var goods in item.ShopItems)
            Call.Require(goods.CfgProps is not { Type: PropsType.Leader } leader || !player.Data.RoleData.RolesDetail.ContainsKey(leader.Index), ErrorCode.ShopItemLimit);
    }
}
