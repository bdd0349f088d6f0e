using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Google.Protobuf;

namespace Halvost.Tests.Net;

/// <param name="Connection">Number of the connection that it came on, from 1.</param>
sealed record WireFrame(bool ToServer, Msg Id, byte[] Bytes, int Connection)
{
    public string Guid => ToServer ? C2SPacket.Parser.ParseFrom(Bytes, 10, Bytes.Length - 10).Guid : S2CPacket.Parser.ParseFrom(Bytes, 10, Bytes.Length - 10).Guid;
}

/// <summary>Stands between the game and the world, sees whole frames, and does to them what a network would.</summary>
sealed class Proxy : IDisposable
{
    readonly Socket listener = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { Blocking = false };
    Socket? game, server;
    readonly List<byte> fromGame = [], fromServer = [];
    readonly byte[] buffer = new byte[65536];

    public Proxy(int serverPort)
    {
        ServerPort = serverPort;
        listener.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        listener.Listen(4);
        Port = ((IPEndPoint)listener.LocalEndPoint!).Port;
    }

    public int Port { get; }
    public int ServerPort { get; set; }
    public int Connections { get; private set; }
    public bool IsOpen => game is not null;

    /// <summary>Everything that arrived here, in order.</summary>
    public List<WireFrame> Seen { get; } = [];

    /// <summary>Decides about each frame; by default it is sent on.</summary>
    public Action<WireFrame>? Rule { get; set; }

    public void Pump()
    {
        while (listener.Poll(0, SelectMode.SelectRead))
        {
            Cut();
            game = listener.Accept();
            server = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
            server.Connect(IPAddress.Loopback, ServerPort);
            game.NoDelay = true;
            game.Blocking = server.Blocking = false;
            Connections++;
        }
        Take(game, fromGame, true);
        Take(server, fromServer, false);
    }

    void Take(Socket? from, List<byte> bytes, bool toServer)
    {
        while (from is not null && from == (toServer ? game : server))
        {
            var n = from.Receive(buffer, 0, buffer.Length, SocketFlags.None, out var error);
            if (error == SocketError.WouldBlock) return;
            if (n == 0 || error != SocketError.Success)
            {
                Cut();
                return;
            }
            bytes.AddRange(buffer.AsSpan(0, n));
            while (from == (toServer ? game : server) && bytes.Count >= 10)
            {
                var head = bytes.Take(10).ToArray();
                var size = 10 + BinaryPrimitives.ReadInt32LittleEndian(head.AsSpan(6));
                if (bytes.Count < size) break;
                var frame = new WireFrame(toServer, (Msg)BinaryPrimitives.ReadInt32LittleEndian(head.AsSpan(1)), [.. bytes.Take(size)], Connections);
                bytes.RemoveRange(0, size);
                Seen.Add(frame);
                if (Rule is { } rule) rule(frame);
                else Forward(frame);
            }
        }
    }

    public static byte[] Frame(Msg id, IMessage packet)
    {
        var frame = new byte[10 + packet.CalculateSize()];
        (frame[0], frame[5]) = (0x0D, 0x15);
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(1), (int)id);
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(6), packet.CalculateSize());
        packet.WriteTo(frame.AsSpan(10));
        return frame;
    }

    /// <summary>As a game would ask.</summary>
    public static byte[] Frame(IMessage request)
    {
        var id = ProtocolRegistry.IdOf(request);
        return Frame(id, new C2SPacket { Guid = Guid.NewGuid().ToString(), MsgId = (int)id, Data = request.ToByteString() });
    }

    /// <summary>Sends a frame on, unless its connection has ended.</summary>
    public void Forward(WireFrame frame)
    {
        if (frame.Connection == Connections) Send(frame.ToServer, frame.Bytes);
    }

    public void Send(bool toServer, ReadOnlySpan<byte> bytes)
    {
        if ((toServer ? server : game) is not { } to) return;
        while (bytes.Length > 0)
        {
            var n = to.Send(bytes, SocketFlags.None, out var error);
            if (error is not (SocketError.Success or SocketError.WouldBlock)) return;
            bytes = bytes[n..];
        }
    }

    public void Cut()
    {
        game?.Dispose();
        server?.Dispose();
        game = server = null;
        fromGame.Clear();
        fromServer.Clear();
    }

    public void Dispose()
    {
        Cut();
        listener.Dispose();
    }
}
