namespace Halvost.Server;

/// <summary>
/// The other players: on each server some hundred, the same in every run of the world. They set out on the server's
/// first days and get on day by day, so a newcomer on a new server is among equals.
/// </summary>
public sealed class Population(World world)
{
    /// <summary>People of one server.</summary>
    public const int Count = 320;

    /// <summary>Uids up to this one belong to the population.</summary>
    public const int LastUid = 10000;

    readonly Dictionary<int, Citizen[]> servers = [];

    /// <summary>All of a server, the most able first.</summary>
    public IReadOnlyList<Citizen> Of(int serverId)
    {
        if (servers.TryGetValue(serverId, out var known)) return known;
        var place = PlaceOf(serverId);
        Citizen[] people = place < 0 ? [] : [.. Enumerable.Range(0, Count).Select(i => new Citizen(world, serverId, place * Count + i + 1, i))];
        Citizen.TellApart(people);
        return servers[serverId] = people;
    }

    /// <summary>Null for a uid that no citizen has.</summary>
    public Citizen? Find(int uid) =>
        uid > 0 && (uid - 1) / Count is var place && place < ServerList.All.Count ? Of(ServerList.All[place].Id)[(uid - 1) % Count] : null;

    /// <summary>Gives a real player what the middle one of his server would have at that stage.</summary>
    public void Arm(Player player, int stage) => Of(player.ServerId)[Count / 2].Arm(player, stage);

    static int PlaceOf(int serverId)
    {
        for (var i = 0; i < ServerList.All.Count; i++)
            if (ServerList.All[i].Id == serverId) return i;
        return -1;
    }
}
