namespace Halvost.Server;

/// <summary>Attacks, tickets and shops of the arena.</summary>
sealed class ArenaFeature : Feature
{
    // Before the rankings look at what has ended.
    public override int Order => 90;

    public override void NewDay(Player player, BegunDay day)
    {
        var arena = player.Own.Arena;
        arena.HasNewDay = true;
        if (arena.Until > 0 && Contests.Find(player, ArenaSeason.Of(player.World, player.ServerId, arena.Until)) is { } entry) arena.Evening = new(arena.Until, entry.Start, (int)entry.Score);
    }

    /// <summary>A clock that was ahead has brought attacks of days that are yet to come, and one that is behind has yet to reach some again.</summary>
    public override void Refresh(Player player)
    {
        var (arena, now, days, seasons) = (player.Own.Arena, player.Now, player.Own.Days, player.Own.Contests);
        if (arena.Until > now + GameCalendar.Day && arena.Evening is { } last && last.Until <= now && seasons.Find(entry => entry.Type == RankActivity.LeagueRank && entry.Start == last.Season && entry.End > now) is { } season)
        {
            (season.Score, arena.Until) = (last.Score, last.Until);
            seasons.RemoveAll(entry => entry.Type == RankActivity.LeagueRank && entry.Start > now && entry.Start != arena.LastFought);
        }
        arena.Until = player.Mend("attacks", arena.Until);

        var reached = arena.Later.FindAll(line => line.End <= now && !arena.Log.Exists(fight => fight.Id == line.Record.Id));
        arena.Later.RemoveAll(line => line.End <= now || days.IsSettled(line.Dates));
        arena.Later.AddRange(arena.Log.Where(fight => fight.Time > now).Select(fight => new Kept<ArenaFight>(fight, fight.Time, days.Count())));
        arena.Log = [.. arena.Log.Where(fight => fight.Time <= now).Concat(reached.Select(line => line.Record)).OrderBy(fight => fight.Time)];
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
