namespace Halvost.Server;

/// <summary>Enters a server: the answer is the whole player.</summary>
sealed class ServerLogin : Handler<C2SServerLogin, S2CServerLogin>
{
    public override Standing Needs => Standing.Account;

    protected override S2CServerLogin Answer(Call call, C2SServerLogin request)
    {
        var (world, link, account) = (call.World, call.Link, call.Link.Account!);
        var server = ServerList.Find(request.ServerId) ?? throw new Refusal(ErrorCode.Error, "no such server");
        var player = world.Find(account.Uid, server.Id);
        Call.Require(player is not null || server.State != ServerState.Full, ErrorCode.ServerFull);
        Call.Require(player is null || player.Own.BannedUntil <= call.Now, ErrorCode.AccountBanned);
        // The first one belongs to his account, which has been counted.
        var isAnother = player is null && account.LastServerId > 0;
        Call.Require(!isAnother || world.Welcomes(link.From), ErrorCode.ServerFull, "too many new ones from there");
        // Pushes begin anew when this snapshot is applied.
        link.IsReady = false;
        player = player is null ? world.Create(call, account.Uid, server.Id) : call.BringUpToDate(player);
        foreach (var feature in Registry.Features) feature.Refresh(player);
        // The first wave begins anew, with all of its enemies.
        if (account.IsStarting || account.LastServerId != server.Id)
        {
            player.Own.PaidKills = [];
            foreach (var feature in Registry.Features) feature.Restart(call, player);
        }

        (account.LastServerId, account.IsStarting) = (server.Id, false);
        world.SaveAccount(account);
        call.Afterwards(() =>
        {
            if (isAnother) world.Welcome(link.From);
            world.Enter(link, player);
        });
        return player.Data;
    }
}

/// <summary>The client has applied the snapshot: from here on it hears pushes.</summary>
sealed class ServerLoginOver : Handler<C2SServerLoginOver, S2CServerLoginOver>
{
    protected override S2CServerLoginOver Answer(Call call, C2SServerLoginOver request)
    {
        call.Afterwards(() =>
        {
            var link = call.Link;
            link.IsReady = true;
            link.SendEarly();
            call.World.Give(call.Player);
        });
        return new();
    }
}

sealed class Heartbeat : Handler<C2SHeartbeat, S2CHeartbeat>
{
    public override Standing Needs => Standing.Stranger;

    protected override S2CHeartbeat Answer(Call call, C2SHeartbeat request) => new();
}

public sealed partial class World
{
    /// <summary>The newest connection of an account plays; an older one ends.</summary>
    internal void Enter(Link link, Player player)
    {
        foreach (var other in links)
            if (other != link && other.Player?.AccountUid == player.AccountUid) other.Close();
        if (link.Player is { } before && before != player && before.Link == link) before.Link = null;
        (link.Player, player.Link) = (player, link);
        // All until now is in the snapshot.
        link.ForgetEarly();
        player.Login++;
        foreach (var feature in Registry.Features) feature.Enter(player);
    }

    /// <summary>1 on the day on which a server opened.</summary>
    public int OpenDays(int serverId) => Clock.Day - FirstDay + 1 + ServerList.DaysAhead(serverId);
}

public sealed partial class Memory
{
    /// <summary>Unix seconds until which the character may not play.</summary>
    public long BannedUntil { get; set; }
}
