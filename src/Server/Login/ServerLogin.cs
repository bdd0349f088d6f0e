using Buf;

namespace Halvost.Server;

/// <summary>Enters a server: the answer is the whole player.</summary>
sealed class ServerLogin : Handler<C2SServerLogin, S2CServerLogin>
{
    public override Standing Needs => Standing.Account;

    protected override S2CServerLogin Answer(Call call, C2SServerLogin request)
    {
        var (world, account) = (call.World, call.Link.Account!);
        var server = ServerList.All.FirstOrDefault(s => s.Id == request.ServerId) ?? throw new Refusal(ErrorCode.Error, "no such server");
        var player = world.Find(account.Uid, server.Id);
        Call.Require(player is not null || server.State != ServerState.Full, ErrorCode.ServerFull);
        Call.Require(player is null || player.Own.BannedUntil <= call.Now, ErrorCode.AccountBanned);
        var isNew = player is null;
        player ??= world.Create(account.Uid, server.Id);

        // The newest connection plays; an older one of the same character ends.
        if (player.Link is { } other && other != call.Link) other.Close();
        player.Link = call.Link;
        player.Login++;
        call.Link.IsReady = false;
        call.Also(player);
        world.LookAfter(player);
        player.Data.PlayerData.ServerData.IsNew = isNew;
        call.Link.Player = player;

        account.LastServerId = server.Id;
        world.SaveAccount(account);
        return player.Data.Clone();
    }
}

/// <summary>The client has applied the snapshot: from here on it hears pushes.</summary>
sealed class ServerLoginOver : Handler<C2SServerLoginOver, S2CServerLoginOver>
{
    protected override S2CServerLoginOver Answer(Call call, C2SServerLoginOver request)
    {
        call.Link.IsReady = true;
        return new();
    }
}

sealed class Heartbeat : Handler<C2SHeartbeat, S2CHeartbeat>
{
    public override Standing Needs => Standing.Stranger;

    protected override S2CHeartbeat Answer(Call call, C2SHeartbeat request) => new();
}

public sealed partial class Memory
{
    /// <summary>Unix seconds until which the character may not play.</summary>
    public long BannedUntil { get; set; }
}
