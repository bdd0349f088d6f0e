using System.Runtime.CompilerServices;
using Cfg.Guild;

namespace Halvost.Server;

/// <summary>What a player has of the dragon: his fights of the day, his pass of the week, and what he hears of the others' fights.</summary>
sealed class DragonFeature : Feature
{
    /// <summary>Seconds between two looks at what the others have done.</summary>
    const int pause = 5;

    const string name = "dragon";
    const int letterTitle = 5009701, letterText = 5009702;

    readonly ConditionalWeakTable<Link, StrongBox<DragonFightData?>> told = [];

    // After the guilds; before the fund, which follows the dragon.
    public override int Order => 95;

    static CfgDragonFight? Config => TableMgr.Tables.TbDragonFight.Data;

    internal static GuildRecord? GuildOf(Player player) => GuildFeature.IsOpen(player) ? player.World.Guilds(player.ServerId).Of(player.Uid) : null;

    /// <summary>The guild's dragon and the player's part in it; null without a guild.</summary>
    public static DragonFightData? DataFor(Player player)
    {
        if (Config is not { } config || GuildOf(player) is not { } guild) return null;
        var (dragon, own) = (Guilds.DragonOf(guild, player.Now), player.Own.Dragon);
        return new()
        {
            RefreshTime = dragon.Week + GameCalendar.Week, DragonEffIndex = (int)(GameCalendar.WeekNumber(dragon.Week) % config.StageEffects.Count),
            DragonLevel = dragon.Level, DragonHp = dragon.Hp, PrimaryPackCount = dragon.Packs, LevelFightCount = dragon.Fights,
            FightCount = own.Fights, IsAdvPass = own.HasPass, FreeRewardGotIds = { own.FreeRows }, AdvRewardGotIds = { own.PassRows },
        };
    }

    // ---- the week ----

    public override void NewDay(Player player, BegunDay day)
    {
        // Of an older version, which named no week in which he had done nothing.
        if (player.Own.Dragon.Week == 0 && day.StartsWeek) player.Own.Dragon.Week = GameCalendar.WeekStart(player.Now) - GameCalendar.Week;
        Turn(player);
        player.Own.Dragon.Fights = 0;
    }

    /// <summary>Ends a week that is over, and goes on with the one that the clock asks for.</summary>
    static void Turn(Player player)
    {
        if (Config is null) return;
        var (own, bought, now, week) = (player.Own, player.Data.ShopData.ShopWeeks, player.Now, GameCalendar.WeekStart(player.Now));
        if (own.Dragon.Week == 0) own.Dragon.Week = week;
        // The shop forgets its purchases with the first date of whatever week.
        foreach (var id in Config.PackIds.Append(Config.PassShopId))
            if (bought.Remove(id, out var count)) own.Dragon.Bought[id] = count;
        own.Dragon.Week = player.Restore(name, own.Dragon.Week);
        while (own.DragonWeeks.Turn(End, own.Dragon.Week + GameCalendar.Week, now, own.Days, out var next))
        {
            var last = own.Dragon;
            own.Dragon = next ?? new() { Week = week };
            (own.Dragon.Fights, own.Dragon.Best) = (last.Fights, Math.Max(last.Best, own.Dragon.Best));
        }
        if (own.Dragon.Week > week) own.Dragon.Week = GameCalendar.WeekStart(player.Mend(name, own.Dragon.Week));
        foreach (var (id, count) in own.Dragon.Bought) bought[id] = count;

        DragonMemory End()
        {
            if (own.Dragon.Week + GameCalendar.Week <= now) PostOffice.SendUnclaimed(player, letterTitle, Reached(player, own.Dragon), letterText);
            return own.Dragon;
        }
    }

    /// <summary>The free track is for whoever fought, the other one for whoever bought it.</summary>
    static IEnumerable<Earned> Reached(Player player, DragonMemory own)
    {
        // The others have fought on without him.
        var guild = player.World.Guilds(player.ServerId).Find(own.GuildId);
        var level = Math.Max(own.Reached, guild is null ? 0 : Guilds.DragonLevelIn(guild, own.Week));
        for (var row = 0; row < Math.Min(level, Config!.PassFreeRewards.Count); row++)
        {
            if (own.HasFought) yield return new(own.FreeRows, row, Config.PassFreeRewards[row]);
            if (own.HasPass) yield return new(own.PassRows, row, Config.PassAdvRewards[row]);
        }
    }

    public override void Refresh(Player player)
    {
        Turn(player);
        Follow(player);
    }

    /// <summary>Takes over how far the guild has come. It stays his when he leaves.</summary>
    internal static void Follow(Player player)
    {
        if (Config is null || GuildOf(player) is not { } guild) return;
        var (dragon, own) = (Guilds.DragonOf(guild, player.Now), player.Own.Dragon);
        own.Best = Math.Max(own.Best, guild.BestDragon);
        if (own.Week == dragon.Week) (own.GuildId, own.Reached) = (guild.Id, Math.Max(own.Reached, dragon.Level));
    }

    // ---- what he hears ----

    public override IMessage? Today(Player player) => DataFor(player) is { } data ? new S2CMsgDragonFightDataUpdate { DragonFightData = data } : null;

    public override void Enter(Player player)
    {
        if (DataFor(player) is not { } data || player.Link is not { } link) return;
        told.GetOrCreateValue(link).Value = data;
        World.Push(player, new S2CMsgDragonFightDataUpdate { DragonFightData = data });
    }

    public override void Tick(Player player)
    {
        if (player.Now % pause != 0 || GuildOf(player) is not { } guild) return;
        // His fund follows the dragon.
        if (guild.BestDragon > player.Own.Dragon.Best) player.World.Do(player, call => Follow(call.Player));
        else if (IsNews(player) is { } news) World.Push(player, new S2CMsgDragonFightDataUpdate { DragonFightData = news });
    }

    /// <summary>What his game does not know yet; null when it knows everything.</summary>
    DragonFightData? IsNews(Player player)
    {
        if (player.Link is not { IsClosed: false } link || DataFor(player) is not { } data) return null;
        var known = told.GetOrCreateValue(link);
        return data.Equals(known.Value) ? null : known.Value = data;
    }

    // ---- pass and packs ----

    static bool IsOurs(CfgShopItem item) => Config is { } config && (item.Id == config.PassShopId || config.PackIds.Contains(item.Id));

    public override void Sell(Player player, CfgShopItem item)
    {
        if (IsOurs(item)) Call.Require(GuildOf(player) is not null, ErrorCode.GuildNotExist, "sold to members of a guild");
    }

    public override void Sold(Call call, CfgShopItem item, Receipt goods)
    {
        if (!IsOurs(item)) return;
        var (player, guilds) = (call.Player, call.Guilds());
        if (item.Id == Config!.PassShopId) player.Own.Dragon.HasPass = true;
        if (item.Id == Config!.PackIds[0] && guilds.Of(player.Uid) is { } guild) Guilds.DragonOf(guild, call.Now).Packs++;
        call.PushAfter(new S2CMsgDragonFightDataUpdate { DragonFightData = DataFor(player) }, player);
    }
}

/// <summary>A player's part in the dragon of a week. It goes with him from guild to guild.</summary>
public sealed class DragonMemory
{
    /// <summary>Today's, without those that an orb has paid for.</summary>
    public int Fights { get; set; }

    /// <summary>The first second of its week; 0 until he is looked after.</summary>
    public long Week { get; set; }
    public bool HasFought { get; set; }
    public bool HasPass { get; set; }
    /// <summary>Rows of the pass that he has claimed, from 0.</summary>
    public List<int> FreeRows { get; set; } = [];
    public List<int> PassRows { get; set; } = [];
    /// <summary>By row of the shop, what lasts for the week.</summary>
    public Dictionary<int, int> Bought { get; set; } = [];

    /// <summary>How far the dragon came while he was there, and in which guild that was last.</summary>
    public int Reached { get; set; }
    public int GuildId { get; set; }

    /// <summary>The highest level of any dragon of his guilds, ever.</summary>
    public int Best { get; set; }
}

public sealed partial class Memory
{
    public DragonMemory Dragon { get; set; } = new();
    public Succession<DragonMemory> DragonWeeks { get; set; } = new();
}
