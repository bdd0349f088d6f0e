namespace Halvost.Server;

/// <summary>Puts on a head, a frame or a title that the player has.</summary>
sealed class ChangeUsingPlayerDeco : Handler<C2SChangeUsingPlayerDeco, S2CChangeUsingPlayerDeco>
{
    protected override S2CChangeUsingPlayerDeco Answer(Call call, C2SChangeUsingPlayerDeco request)
    {
        var (bag, card) = (call.Player.Bag, call.Player.Data.PlayerData.BaseData);
        card.HeadId = Chosen(request.UsingHeadId, PropsType.Head, card.HeadId);
        card.HeadBoxId = Chosen(request.UsingHeadBoxId, PropsType.HeadBox, card.HeadBoxId);
        card.TitleId = Chosen(request.UsingPlayerTitleId, PropsType.PlayerTitle, card.TitleId);
        return new() { PlayerBaseData = card.Clone() };

        int Chosen(int id, PropsType type, int before)
        {
            if (id == 0) return before;
            Call.Require(TableMgr.Tables.TbProps.GetOrDefault(id)?.Type == type && bag.Count(id).Sign > 0, reason: $"no {type} of his");
            return id;
        }
    }
}

/// <summary>Whoever has a hero has his portrait.</summary>
sealed class PortraitFeature : Feature
{
    // After what makes a hero his.
    public override int Order => 120;

    public override void Refresh(Player player)
    {
        foreach (var head in Missing(player)) player.Bag.Add(head, 1);
    }

    public override void After(Call call, Player player)
    {
        foreach (var head in Missing(player)) call.PushAfter(new S2CMsgPropsDatUpdate { DropDatas = { player.Bag.Add(head, 1).Gains } }, player);
    }

    static List<int> Missing(Player player)
    {
        var missing = new List<int>();
        foreach (var head in TableMgr.Tables.TbProps.OfType(PropsType.Head))
            if (player.Bag.Count(head.Id).IsZero && player.Data.RoleData.RolesDetail.Keys.Any(hero => TableMgr.Tables.TbLeader.GetOrDefault(hero)?.IconPath == head.Icon))
                missing.Add(head.Id);
        return missing;
    }
}
