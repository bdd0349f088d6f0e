using System.Text;

namespace Halvost.Game;

// Worlds on other machines. Their documents lie under the world's id, whatever address it has today.
public sealed partial class LocalDataMgr
{
    /// <summary>The folder of the address that was typed; empty for a game in its own world.</summary>
    static string address = "";

    /// <summary>The world is another machine's, and has yet to say which one it is.</summary>
    public static bool IsAway => address.Length > 0;

    /// <summary>The game will play there. To be called before the start.</summary>
    public static void Visit(string host, int port)
    {
        var folder = $"{Uri.EscapeDataString(host.ToLowerInvariant())}_{port}";
        // In case nobody answers yet.
        Server = KnownAt(folder) ?? folder;
        address = folder;
    }

    static string NoteOf(string folder) => $"{Folder}/{folder}/world";

    /// <summary>The world that has answered there before.</summary>
    static string? KnownAt(string folder) => Read(Platform.Files, NoteOf(folder)) is { } note && Encoding.UTF8.GetString(note) is var world && IsId(world) ? world : null;

    /// <summary>It comes from outside, and becomes a folder's name.</summary>
    static bool IsId(string world) => world.Length is > 0 and <= 64 && world.All(char.IsAsciiLetterOrDigit);

    /// <summary>Opens what belongs to the world that has answered. A login that was kept under its address moves there.</summary>
    /// <param name="world">Its id. Where a server tells none, nothing moves.</param>
    /// <param name="isKnown">
    /// Whether it knows the device with this id. Asked where that world has not been found before, so that no login goes to a server that only names itself after another.
    /// </param>
    public async Task Settle(string world, Func<string, Task<bool>> isKnown)
    {
        if (!IsId(world)) return;
        if (changed) WriteAll();
        if (KnownAt(address) != world)
        {
            if (DeviceOf(world) is not { } device)
            {
                var home = await FindHome(isKnown);
                Move(Platform.Files.List($"{Folder}/{home}").Where(name => name != NoteOf(home)), world);
            }
            // Who has begun another character under this address goes on with it: neither is lost.
            else if (DeviceOf(address) is not null || !await isKnown(device))
            {
                Open(address);
                return;
            }
            Platform.Files.Write(NoteOf(address), Encoding.UTF8.GetBytes(world));
        }
        Open(world);
    }

    /// <summary>The address under which the player's login for that world lies: the one that was typed, or another that he used to type.</summary>
    async Task<string> FindHome(Func<string, Task<bool>> isKnown)
    {
        if (DeviceOf(address) is not null) return address;
        foreach (var name in Platform.Files.List(Folder))
            if (name.Split('/') is [_, var folder, globalDataKey + ".json"] && !IsId(folder) && DeviceOf(folder) is { Length: > 0 } device && await isKnown(device)) return folder;
        return address;
    }

    /// <summary>Null where there is no login.</summary>
    static string? DeviceOf(string folder)
    {
        var all = Load($"{Folder}/{folder}/{globalDataKey}.json").StringDatas;
        return all.ContainsKey(Constants.AuthKey) ? all.GetValueOrDefault(DeviceId.Key, "") : null;
    }

    /// <summary>The document of the installation goes last: while it is missing there, this is not done yet.</summary>
    static void Move(IEnumerable<string> files, string to)
    {
        foreach (var name in files.OrderBy(name => name.EndsWith($"/{globalDataKey}.json", StringComparison.Ordinal)).ToList())
            Platform.Files.Move(name, $"{Folder}/{to}/{Path.GetFileName(name)}");
    }

    void Open(string folder)
    {
        if (folder == server) return;
        server = folder;
        (globalData, accountData, accountDataKey) = (Load(FileOf(globalDataKey)), null, "");
    }
}
