using Buf;

namespace Halvost.Server;

public sealed partial class World
{
    /// <summary>The character of that uid, from memory or the store.</summary>
    public Player? Find(int uid)
    {
        if (players.TryGetValue(uid, out var player)) return player;
        var row = Store.Read("SELECT account, server, data, own FROM players WHERE uid = $uid",
            r => (Account: r.GetInt32(0), Server: r.GetInt32(1), Data: (byte[])r[2], Own: (byte[])r[3]), ("$uid", uid));
        if (row.Count == 0) return null;
        player = new Player(uid, row[0].Account, row[0].Server);
        player.Restore(row[0].Data, row[0].Own);
        foreach (var answer in Store.Read("SELECT guid, msg, data, changes FROM answers WHERE player = $uid ORDER BY seq",
                     r => new Answer(r.GetString(0), r.GetInt32(1), (byte[])r[2], (byte[])r[3], -1), ("$uid", uid)))
            player.Answers.Add(answer);
        return players[uid] = player;
    }

    public Player? Find(int accountUid, int serverId)
    {
        var uid = Store.Read("SELECT uid FROM players WHERE account = $account AND server = $server", r => r.GetInt32(0),
            ("$account", accountUid), ("$server", serverId));
        return uid.Count == 0 ? null : Find(uid[0]);
    }

    /// <summary>A new character with the records that every feature gives it; saved by the request that makes it.</summary>
    internal Player Create(int accountUid, int serverId)
    {
        var uid = Store.Read("SELECT COALESCE(MAX(uid), 10000) + 1 FROM players", r => r.GetInt32(0))[0];
        var player = new Player(uid, accountUid, serverId);
        player.Own.Created = (int)Clock.Now;
        player.Own.LastDay = Clock.Day;
        foreach (var feature in Registry.Features) feature.Create(player);
        return players[uid] = player;
    }

    /// <summary>Catches up with the days since the player was last looked after, and with everything that time does.</summary>
    internal void LookAfter(Player player)
    {
        var days = Clock.Day - player.Own.LastDay;
        if (days > 0)
        {
            player.Own.LastDay = Clock.Day;
            foreach (var feature in Registry.Features) feature.NewDay(player, days);
        }
        foreach (var feature in Registry.Features) feature.Refresh(player);
    }

    void Tick()
    {
        foreach (var link in links)
        {
            if (link is not { IsReady: true, IsClosed: false, Player: { } player }) continue;
            if (player.Own.LastDay != Clock.Day)
            {
                LookAfter(player);
                Store.Together(() => Store.SavePlayer(player));
                Push(link, new S2CMsgOnlineCrossDayUpdate { LoginData = player.Data.Clone() });
            }
            foreach (var feature in Registry.Features) feature.Tick(player);
        }
    }

    /// <summary>Moves the world's clock. The game learns the time only when it logs in, so everyone is sent to do that.</summary>
    public void MoveTime(TimeSpan by)
    {
        Clock.Offset += by;
        foreach (var link in links) link.Close();
    }
}
