using System.Net;
using System.Net.Sockets;

namespace Halvost.Server;

public sealed record WorldOptions
{
    /// <summary>Where the world is kept; none keeps it in memory.</summary>
    public string? Folder { get; init; }
    public IPAddress Address { get; init; } = IPAddress.Loopback;
    /// <summary>0 takes a free one.</summary>
    public int Port { get; init; }
    /// <summary>Allows the developer's commands.</summary>
    public bool Developer { get; init; }
    public Func<DateTime>? UtcNow { get; init; }
    public int Seed { get; init; } = 20250101;
    public Action<string>? Log { get; init; }
}

/// <summary>
/// The local world: a game server small enough to live in the game's own process, behind a real connection. One thread
/// does everything, its own (<see cref="Start"/>) or that of a test (<see cref="Pump"/>).
/// </summary>
public sealed partial class World : IDisposable
{
    readonly Socket listener;
    readonly List<Link> links = [];
    readonly List<Socket> readable = [], writable = [];
    readonly Dictionary<int, Player> players = [];
    Thread? thread;
    volatile bool stopping;
    long lastTick;

    public World(WorldOptions options)
    {
        Options = options;
        Clock = new WorldClock(options.UtcNow);
        Random = new Random(options.Seed);
        if (options.Folder is { } folder) Directory.CreateDirectory(folder);
        Store = new Store(options.Folder is { } f ? Path.Combine(f, "world.db") : null);
        listener = new Socket(options.Address.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { Blocking = false };
        listener.Bind(new IPEndPoint(options.Address, options.Port));
        listener.Listen(64);
        Port = ((IPEndPoint)listener.LocalEndPoint!).Port;
    }

    public WorldOptions Options { get; }
    public WorldClock Clock { get; }
    public Store Store { get; }
    public int Port { get; }

    /// <summary>Chance of everything that players can't foresee.</summary>
    public Random Random { get; }

    public IReadOnlyList<Link> Links => links;

    public void Log(string text) => Options.Log?.Invoke(text);

    /// <summary>Runs the world on a thread of its own until it is disposed.</summary>
    public void Start()
    {
        thread = new Thread(() =>
        {
            while (!stopping) Pump(100);
        }) { IsBackground = true, Name = "world" };
        thread.Start();
    }

    /// <summary>Waits up to some milliseconds for something to do and does all that is there.</summary>
    public bool Pump(int wait = 0)
    {
        readable.Clear();
        writable.Clear();
        readable.Add(listener);
        foreach (var link in links)
        {
            readable.Add(link.Socket);
            if (link.WantsToWrite) writable.Add(link.Socket);
        }
        Socket.Select(readable, writable.Count > 0 ? writable : null, null, wait * 1000);
        var busy = readable.Count > 0;
        if (readable.Contains(listener)) Accept();
        foreach (var socket in writable) links.Find(l => l.Socket == socket)?.Flush();
        for (var i = 0; i < links.Count; i++)
        {
            var link = links[i];
            if (!readable.Contains(link.Socket)) continue;
            if (IsGone(link.Socket)) link.Close();
            else link.Receive(Handle);
        }
        for (var i = links.Count - 1; i >= 0; i--)
        {
            if (!links[i].IsClosed) continue;
            Leave(links[i]);
            links.RemoveAt(i);
        }
        if (Clock.Now != lastTick)
        {
            lastTick = Clock.Now;
            Tick();
        }
        return busy;
    }

    static bool IsGone(Socket socket)
    {
        try { return socket.Available == 0 && socket.Poll(0, SelectMode.SelectRead); }
        catch (Exception e) when (e is SocketException or ObjectDisposedException) { return true; }
    }

    void Accept()
    {
        while (true)
        {
            Socket socket;
            try { socket = listener.Accept(); }
            catch (SocketException) { return; }
            socket.Blocking = false;
            socket.NoDelay = true;
            links.Add(new Link(socket));
        }
    }

    void Leave(Link link)
    {
        if (link.Player is not { } player || player.Link != link) return;
        player.Link = null;
        player.Own.LastSeen = Clock.Now;
        Store.Together(() => Store.SavePlayer(player));
    }

    public void Dispose()
    {
        stopping = true;
        thread?.Join();
        foreach (var link in links)
        {
            link.Close();
            Leave(link);
        }
        listener.Dispose();
        Store.Dispose();
    }
}
