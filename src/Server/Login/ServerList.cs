using Buf;

namespace Halvost.Server;

/// <summary>The servers that a player may choose from. All live in this one world, each with characters of its own.</summary>
static class ServerList
{
    public static readonly IReadOnlyList<ServerInfo> All = Make();

    static List<ServerInfo> Make()
    {
        var list = new List<ServerInfo>();
        for (var id = 1; id <= 23; id++) list.Add(new() { Id = id, State = id == 22 ? ServerState.Full : id == 23 ? ServerState.Opening : ServerState.None });
        list.Add(new() { Id = 900, State = ServerState.Opening, IsTest = true });
        return list;
    }
}

sealed class ServerInfos : Handler<C2SServerInfos, S2CServerInfos>
{
    public override Standing Needs => Standing.Account;

    protected override S2CServerInfos Answer(Call call, C2SServerInfos request)
    {
        var account = call.Link.Account!;
        var reply = new S2CServerInfos { LastServerId = account.LastServerId, Infos = { ServerList.All } };
        foreach (var server in ServerList.All)
            if (call.World.Find(account.Uid, server.Id) is { } player)
                reply.Previews.Add(new ServerPreview
                {
                    Id = server.Id, LeaderId = player.Data.RoleData?.UsingRoleId ?? 0,
                    Power = player.Data.PlayerData.BaseData.Power, BanTimeStamp = player.Own.BannedUntil,
                });
        return reply;
    }
}
