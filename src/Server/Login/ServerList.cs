namespace Halvost.Server;

/// <summary>The servers that a player may choose from. All live in this one world, each with characters of its own.</summary>
static class ServerList
{
    const int count = 23, full = 22, test = 900, banned = 21;

    /// <summary>A server's name is its place in here. The last open one is offered to newcomers.</summary>
    public static readonly IReadOnlyList<ServerInfo> All =
    [
        new() { Id = test, State = ServerState.None, IsTest = true },
        .. Enumerable.Range(1, count).Select(id => new ServerInfo { Id = id, State = id == full ? ServerState.Full : id == count ? ServerState.Opening : ServerState.None }),
    ];

    /// <summary>Where developers find a character of theirs banned.</summary>
    public const int Banned = banned;

    public static ServerInfo? Find(int id) => All.FirstOrDefault(s => s.Id == id);

    /// <summary>A new server opens every ten days; the newest opened with the world.</summary>
    public static int DaysAhead(int id) => id == test ? 0 : (count - id) * 10;
}

sealed class ServerInfos : Handler<C2SServerInfos, S2CServerInfos>
{
    public override Standing Needs => Standing.Account;

    protected override S2CServerInfos Answer(Call call, C2SServerInfos request)
    {
        var account = call.Link.Account!;
        var reply = new S2CServerInfos { LastServerId = account.LastServerId, Infos = { ServerList.All }, IsOffcial = !call.World.Options.Developer };
        if (call.World.Options.Developer && call.World.Find(account.Uid, ServerList.Banned) is null)
            call.World.Create(call, account.Uid, ServerList.Banned).Own.BannedUntil = call.Now + 3 * 86400;
        foreach (var server in ServerList.All)
            if (call.World.Find(account.Uid, server.Id) is { } player)
                reply.Previews.Add(new ServerPreview
                {
                    Id = server.Id, LeaderId = player.Data.RoleData?.UsingRoleId ?? 0,
                    Power = player.Data.PlayerData.BaseData.Power, BanTimeStamp = player.Own.BannedUntil,
                });
        // With the list the title is complete: before it, he would wait for what is worked out.
        if (account.LastServerId > 0) call.Afterwards(() => call.World.Expect(account.LastServerId));
        return reply;
    }
}
