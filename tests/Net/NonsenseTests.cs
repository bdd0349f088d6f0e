using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Halvost.Tests.Net;

/// <summary>
/// Well-formed requests that no honest game sends: every message, with numbers from all over. The world may refuse
/// them or take them, but none may surprise it.
/// </summary>
public sealed class NonsenseTests : IDisposable
{
    const int Requests = 6000;

    static readonly int[] numbers = [0, 0, 1, 1, 2, 3, 5, 8, 31, 100, 1000, -1, -7, int.MinValue, int.MaxValue];
    static readonly string[] texts = ["", "0", "7", "-7", "1.5A", "99999999999999999999999999999", "<b>", "abc"];

    readonly List<string> faults = [];
    readonly int[] ids;
    readonly Random random = new(11);
    readonly World world;
    Socket? socket;
    string last = "";

    public NonsenseTests()
    {
        GameEngine.Reset();
        TableMgr.Use(Field.Rows().ToTables());
        var tables = TableMgr.Tables;
        ids = [.. tables.TbProps.DataList.Select(r => r.Id), .. tables.TbShopItem.DataList.Select(r => r.Id), .. tables.TbSkill.DataList.Select(r => r.Id), .. tables.TbPet.DataList.Select(r => r.Id)];
        world = new World(new() { UtcNow = () => Platform.Clock.UtcNow, Seed = 1, Fault = text => faults.Add($"{last}\n{text}") });
    }

    public void Dispose()
    {
        socket?.Dispose();
        world.Dispose();
        TableMgr.OnDestroy();
        GameEngine.Reset();
    }

    [Fact]
    public void NoRequestSurprisesTheWorld()
    {
        var kinds = typeof(World).Assembly.GetTypes().Where(t => t.IsAssignableTo(typeof(IHandler)) && !t.IsAbstract)
            .Select(t => (IHandler)Activator.CreateInstance(t, true)!).Where(h => h.Needs == Standing.Player).Select(h => ProtocolRegistry.IdOf(h.RequestType)).ToArray();
        for (var i = 0; i < Requests && faults.Count == 0; i++)
        {
            if (world.Links.All(l => l.Player is null || l.IsClosed)) Enter();
            var player = world.Links.Single(l => l.Player is not null && !l.IsClosed).Player!;
            if (i % 500 == 0) MakeRich(player);
            var request = ProtocolRegistry.Create(kinds[random.Next(kinds.Length)]);
            Fill(request, 0);
            last = $"{request.Descriptor.Name} {request}";
            Send(request);
            foreach (var (id, count) in player.Data.PropsData.Props)
                if (Bag.Parse(count).Sign < 0) faults.Add($"{last}\nleaves {count} of {id}");
        }
        Assert.True(faults.Count == 0, faults.FirstOrDefault());
    }

    void Enter()
    {
        socket?.Dispose();
        socket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        socket.Connect(IPAddress.Loopback, world.Port);
        socket.Blocking = false;
        foreach (var step in (IMessage[])[new C2SLogin { DeviceUId = "nonsense" }, new C2SServerInfos(), new C2SServerLogin { ServerId = 1 }, new C2SServerLoginOver()]) Send(step);
    }

    /// <summary>Much is open to him, so that requests get far.</summary>
    void MakeRich(Player player) => world.Do(player, call =>
    {
        call.Player.Pass(random.Next(200));
        foreach (var item in TableMgr.Tables.TbProps.DataList) call.Player.Bag.Add(item.Id, random.Next(100_000));
        // Kept from here on: a refused request would have them begin again, months ago.
        call.Guilds();
    });

    void Send(IMessage message)
    {
        var packet = new C2SPacket { Guid = Guid.NewGuid().ToString(), MsgId = (int)ProtocolRegistry.IdOf(message), Data = message.ToByteString() };
        var frame = new byte[10 + packet.CalculateSize()];
        (frame[0], frame[5]) = (0x0D, 0x15);
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(1), packet.MsgId);
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(6), frame.Length - 10);
        packet.WriteTo(frame.AsSpan(10));
        socket!.Send(frame);
        for (var i = 0; i < 3; i++) world.Pump();
        var heard = new byte[65536];
        while (socket.Available > 0 && socket.Receive(heard, SocketFlags.None, out _) > 0) { }
    }

    void Fill(IMessage message, int depth)
    {
        foreach (var field in message.Descriptor.Fields.InDeclarationOrder())
        {
            if (random.Next(5) == 0) continue;
            var accessor = field.Accessor;
            if (field.IsMap)
            {
                var map = (System.Collections.IDictionary)accessor.GetValue(message);
                var value = field.MessageType.FindFieldByNumber(2);
                for (var n = random.Next(4); n > 0; n--) map[Number()] = Value(value, depth);
            }
            else if (field.IsRepeated)
            {
                var list = (System.Collections.IList)accessor.GetValue(message);
                for (var n = random.Next(4); n > 0; n--) list.Add(Value(field, depth));
            }
            else accessor.SetValue(message, Value(field, depth));
        }
    }

    int Number() => random.Next(3) == 0 ? ids[random.Next(ids.Length)] : numbers[random.Next(numbers.Length)];

    object Value(FieldDescriptor field, int depth)
    {
        switch (field.FieldType)
        {
            case FieldType.Bool: return random.Next(2) == 0;
            case FieldType.Int64: return random.Next(3) == 0 ? long.MaxValue : (long)Number();
            case FieldType.String: return texts[random.Next(texts.Length)];
            case FieldType.Bytes: return ByteString.CopyFromUtf8(texts[random.Next(texts.Length)]);
            case FieldType.Enum: return Enum.ToObject(field.EnumType.ClrType, random.Next(-1, 12));
            case FieldType.Message:
                var inner = field.MessageType.Parser.ParseFrom([]);
                if (depth < 4) Fill(inner, depth + 1);
                return inner;
            default: return Number();
        }
    }
}
