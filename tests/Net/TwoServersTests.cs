namespace Halvost.Tests.Net;

/// <summary>One machine plays on several servers, and none of them learns of the others.</summary>
public sealed class TwoServersTests : IDisposable
{
    const string Switch = "AutoSkillKey";

    readonly string folder = Directory.CreateTempSubdirectory("worlds").FullName;
    readonly (IFileStore, IKeyStore) device = (new MemoryFiles(), new MemoryKeys());

    public void Dispose()
    {
        LocalDataMgr.Server = "";
        Directory.Delete(folder, true);
    }

    /// <summary>Starts the game and enters. What it said of itself, and how the switch stood and is left.</summary>
    (C2SLogin Login, int Uid, int Was) Play(string name, int value)
    {
        LocalDataMgr.Server = name;
        using var online = new Online(new() { Folder = Path.Combine(folder, name) }, device: device);
        online.Enter();
        Assert.Empty(online.Dialogs);
        var was = LocalDataMgr.Inst.GetInt(Switch, 0, false);
        LocalDataMgr.Inst.SetInt(Switch, value, false);
        LocalDataMgr.Inst.Save();
        var asked = online.Wire.Seen.First(f => f.Id == Msg.C2SLogin).Bytes;
        return (C2SLogin.Parser.ParseFrom(C2SPacket.Parser.ParseFrom(asked, 10, asked.Length - 10).Data), online.Player.Uid, was);
    }

    [Fact]
    public void EachServerHasItsOwnLoginAndSwitches()
    {
        var home = Play("home", 1);
        var away = Play("away", 2);
        Assert.Equal((home.Uid, 0, ""), (away.Uid, away.Was, away.Login.Auth));
        Assert.NotEqual(home.Login.DeviceUId, away.Login.DeviceUId);
        var again = Play("home", 3);
        Assert.Equal((home.Uid, 1, home.Login.DeviceUId), (again.Uid, again.Was, again.Login.DeviceUId));
        Assert.NotEqual("", again.Login.Auth);
        Assert.Equal(2, Play("away", 0).Was);
    }

    [Fact]
    public void ASaveFromBeforeTheServersHadNamesBelongsToItsWorld()
    {
        var first = Play("", 1);
        // As that version left it: without an id.
        using (var world = new World(new() { Folder = folder }))
        {
            Assert.False(world.State.HadNoId);
            world.State.Id = "";
            world.SaveState();
        }
        using (var world = new World(new() { Folder = folder }))
            Assert.Equal((true, 16), (world.State.HadNoId, world.State.Id.Length));
        LocalDataMgr.Server = "home";
        (Platform.Files, _) = device;
        LocalDataMgr.TakeOver();
        foreach (var file in Directory.GetFiles(folder)) File.Move(file, Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "home")).FullName, Path.GetFileName(file)));
        var then = Play("home", 2);
        Assert.Equal((first.Uid, 1, first.Login.DeviceUId), (then.Uid, then.Was, then.Login.DeviceUId));
        Assert.NotEqual("", then.Login.Auth);
        // Once: nothing is taken from it again.
        LocalDataMgr.Server = "other";
        (Platform.Files, _) = device;
        LocalDataMgr.TakeOver();
        Assert.Equal(0, Play("other", 0).Was);
    }
}
