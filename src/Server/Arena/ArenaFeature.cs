namespace Halvost.Server;

/// <summary>Attacks, tickets and shops of the arena.</summary>
sealed class ArenaFeature : Feature
{
    // Before the rankings look at what has ended.
    public override int Order => 90;

    public override void NewDay(Player player, BegunDay day) => player.Own.Arena.HasNewDay = true;

    /// <summary>Nobody attacks before a moment that a clock ahead has named.</summary>
    public override void Refresh(Player player)
    {
        var arena = player.Own.Arena;
        arena.Until = player.Mend("attacks", arena.Until);
        arena.Log.RemoveAll(fight => fight.Time > player.Now);
    }

    public override void Restart(Call call, Player player) => League.GiveUp(call, player);

    /// <summary>Whoever is touched is up to date.</summary>
    public override void After(Call call, Player player)
    {
        if (player.Uid <= Population.LastUid) return;
        League.CatchUp(call, player);
        if (HasTickets(player)) call.Afterwards(() => player.World.Give(player));
    }

    public override void Tick(Player player)
    {
        if (League.IsDue(player)) player.World.BringUpToDate(player);
    }

    // ---- tickets ----

    static bool HasTickets(Player player) => League.IsOpen(player) && player.Own.Arena is { HadFirstTickets: false } or { HasNewDay: true };

    public override void Give(Call call, Player player)
    {
        if (!HasTickets(player)) return;
        var (arena, shop, bag, common) = (player.Own.Arena, player.Data.ShopData, player.Bag, TableMgr.Tables.TbCommon.Data);
        var got = new Receipt();
        if (!arena.HadFirstTickets) got.Add(bag.Add([common.ArenaRandInitProp]));
        else
        {
            var missing = common.ArenaRandMaxProp.Num + ArenaGifts.MoreTickets(shop, call.Now) - bag.Count(common.ArenaRandMaxProp.Id);
            if (missing.Sign > 0) got.Add(bag.Add(common.ArenaRandMaxProp.Id, missing));
            got.Add(bag.Add(PropsType.AssignRoll, ArenaGifts.Letters(shop, call.Now)));
        }
        (arena.HadFirstTickets, arena.HasNewDay) = (true, false);
        if (!got.IsEmpty) call.PushAfter(new S2CMsgPropsDatUpdate { DropDatas = { got.Gains } }, player);
    }

    // ---- shops ----

    public override void Sell(Player player, CfgShopItem item)
    {
        if (item.Page is not (ShopItemPage.ArenaCoin or ShopItemPage.ArenaMedal)) return;
        var season = ArenaSeason.Of(player.World, player.ServerId, player.Now);
        Call.Require(item.SubPage == ArenaSeason.Round(player.World, player.ServerId, season), reason: $"{item.Id} belongs to another season");
    }

    public override BigInteger Price(Player player, CfgShopItem item, BigInteger price) =>
        item.Page == ShopItemPage.ArenaCoin && League.Bargains(player).Contains(item.Id) ? ArenaGifts.SalePrice((int)price, ArenaGifts.Sale(player.Data.ShopData, player.Now)) : price;
}
