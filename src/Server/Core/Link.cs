using System.Buffers.Binary;
using System.Net.Sockets;
using Buf;
using Google.Protobuf;

namespace Halvost.Server;

/// <summary>
/// One connection: ten bytes of header, then an envelope. Everything is polled by the world's one thread. Bytes that
/// are no frame close this connection and nothing else.
/// </summary>
public sealed class Link(Socket socket)
{
    public const int HeaderSize = 10, BodyLimit = 262144;

    byte[] received = new byte[4096];
    int count;
    readonly Queue<byte[]> outgoing = new();
    int sentOfFirst;

    public bool IsClosed { get; private set; }

    /// <summary>Who logged in here, once the account login and then the server login have succeeded.</summary>
    public Account? Account { get; set; }
    public Player? Player { get; set; }

    /// <summary>The client has applied the snapshot; pushes may follow.</summary>
    public bool IsReady { get; set; }

    public Socket Socket => socket;
    public bool WantsToWrite => outgoing.Count > 0;

    /// <summary>Reads what has arrived and hands out every whole frame.</summary>
    public void Receive(Action<Link, C2SPacket> handle)
    {
        try
        {
            while (!IsClosed && socket.Available > 0)
            {
                if (count == received.Length) Array.Resize(ref received, received.Length * 2);
                var n = socket.Receive(received, count, received.Length - count, SocketFlags.None);
                if (n == 0) break;
                count += n;
                TakeFrames(handle);
            }
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException) { Close(); }
    }

    void TakeFrames(Action<Link, C2SPacket> handle)
    {
        var at = 0;
        while (!IsClosed && count - at >= HeaderSize)
        {
            var head = received.AsSpan(at, HeaderSize);
            var length = BinaryPrimitives.ReadInt32LittleEndian(head[6..]);
            if (head[0] != 0x0D || head[5] != 0x15 || length is < 0 or > BodyLimit)
            {
                Close();
                return;
            }
            if (count - at < HeaderSize + length) break;
            C2SPacket packet;
            try { packet = C2SPacket.Parser.ParseFrom(received, at + HeaderSize, length); }
            catch (InvalidProtocolBufferException)
            {
                Close();
                return;
            }
            at += HeaderSize + length;
            handle(this, packet);
        }
        if (at == 0) return;
        received.AsSpan(at, count - at).CopyTo(received);
        count -= at;
    }

    public void Send(S2CPacket packet)
    {
        if (IsClosed) return;
        var size = packet.CalculateSize();
        if (size > BodyLimit) throw new InvalidOperationException($"message {packet.MsgId} has {size} bytes, more than an envelope may hold");
        var frame = new byte[HeaderSize + size];
        frame[0] = 0x0D;
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(1), packet.MsgId);
        frame[5] = 0x15;
        BinaryPrimitives.WriteInt32LittleEndian(frame.AsSpan(6), size);
        packet.WriteTo(frame.AsSpan(HeaderSize));
        outgoing.Enqueue(frame);
        Flush();
    }

    /// <summary>Writes as much as the socket takes now.</summary>
    public void Flush()
    {
        try
        {
            while (!IsClosed && outgoing.TryPeek(out var frame))
            {
                var n = socket.Send(frame, sentOfFirst, frame.Length - sentOfFirst, SocketFlags.None, out var error);
                if (error == SocketError.WouldBlock) return;
                if (error != SocketError.Success) { Close(); return; }
                sentOfFirst += n;
                if (sentOfFirst < frame.Length) return;
                outgoing.Dequeue();
                sentOfFirst = 0;
            }
        }
        catch (ObjectDisposedException) { Close(); }
    }

    public void Close()
    {
        if (IsClosed) return;
        IsClosed = true;
        socket.Dispose();
    }
}
