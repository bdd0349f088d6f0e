using System.Runtime.InteropServices;
using Halvost.Server;

const string usage = """
    usage: --port N --save DIR [--dev] [--log] [--tables DIR]
    While it runs, each line is a command:
    """;

var options = new WorldOptions { TrustsClock = true, Fault = Console.Error.WriteLine, Folder = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "halvost", "world") };
string? tables = null;
for (var i = 0; i < args.Length; i++)
{
    string? Value() => i + 1 < args.Length ? args[++i] : null;
    switch (args[i])
    {
        case "--port" when int.TryParse(Value(), NumberStyles.None, CultureInfo.InvariantCulture, out var port) && port < 65536: options = options with { Port = port }; break;
        case "--save" when Value() is { Length: > 0 } folder: options = options with { Folder = folder }; break;
        case "--tables" when Value() is { Length: > 0 } folder: tables = folder; break;
        case "--dev": options = options with { Developer = true }; break;
        case "--log": options = options with { Log = Console.Error.WriteLine }; break;
        default:
            Console.Error.WriteLine($"{usage}\n{World.CommandHelp}");
            return 2;
    }
}

tables ??= FindTables();
if (tables is null || !Directory.Exists(tables))
{
    Console.Error.WriteLine("There are no tables yet: dotnet run --project src/Content -- build");
    return 1;
}
TableMgr.Load(name => File.ReadAllBytes(Path.Combine(tables, name + ".bytes")));

if (options.Port == 0) options = options with { Port = TableMgr.Tables.TbCommon.Data.ReleasePort };

using var end = new ManualResetEventSlim();
void End(PosixSignalContext signal)
{
    signal.Cancel = true;
    end.Set();
}
using var stopped = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);

using var world = Open(options);
if (world is null) return 1;
world.Start();
Console.Out.WriteLine($"The world is open at port {world.Port}.");
new Thread(() =>
{
    while (Console.In.ReadLine() is { } line)
        if (line.Trim().Length > 0) world.Post(() => Console.Out.WriteLine(world.Command(line)));
    // Started without a terminal it goes on until a signal comes.
    if (!Console.IsInputRedirected) end.Set();
}) { IsBackground = true }.Start();
end.Wait();
return 0;

static World? Open(WorldOptions options)
{
    try { return new World(options); }
    catch (WorldClosedException e)
    {
        Console.Error.WriteLine(e.Fault == DiskFault.InUse ? $"The world in {e.Place} is being played already." : e.Message);
        return null;
    }
}

static string? FindTables()
{
    for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
        if (File.Exists(Path.Combine(at.FullName, "Halvost.slnx"))) return Path.Combine(at.FullName, ".build", "package", "tables");
    return null;
}
