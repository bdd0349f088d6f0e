using System.Net;
using System.Net.Sockets;

namespace Halvost.Game;

/// <summary>
/// The one connection. It is polled once a frame on the main thread, so nothing here needs a lock; after a close the
/// same object connects again.
/// </summary>
public sealed class TcpClient
{
    const int bufferSize = 4 * (Frame.BodyMaxSize + Frame.HeaderSize);
    const int readSize = 16384;

    readonly PackageEncoder encoder = new();
    readonly PackageDecoder decoder = new();
    readonly RingBuffer sending = new(bufferSize), receiving = new(bufferSize);
    readonly Queue<S2CPacket> packets = new();
    Socket? socket;
    Action<SocketError>? connected;
    bool closing;

    public bool IsConnected { get; private set; }

    /// <summary>Number of the connection: what was sent on an earlier one is not waited for on this one.</summary>
    public int Serial { get; private set; }

    public void Connect(IPAddress address, int port, Action<SocketError> outcome)
    {
        Close();
        connected = outcome;
        try
        {
            socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { Blocking = false, NoDelay = true };
            socket.Connect(address, port);
            Finish(SocketError.Success);
        }
        catch (SocketException e) when (e.SocketErrorCode is SocketError.WouldBlock or SocketError.InProgress) { }
        catch (SocketException e) { Finish(e.SocketErrorCode); }
    }

    void Finish(SocketError error)
    {
        var outcome = connected;
        connected = null;
        if (error == SocketError.Success)
        {
            Serial++;
            IsConnected = true;
        }
        else Drop();
        outcome?.Invoke(error);
    }

    /// <summary>Once a frame.</summary>
    public void Update()
    {
        if (socket is not { } s) return;
        try
        {
            if (!IsConnected)
            {
                if (s.Poll(0, SelectMode.SelectWrite)) Finish((SocketError)(int)s.GetSocketOption(SocketOptionLevel.Socket, SocketOptionName.Error)!);
                else if (s.Poll(0, SelectMode.SelectError)) Finish(SocketError.ConnectionRefused);
                return;
            }
            Write(s);
            Read(s);
        }
        catch (SocketException) { closing = true; }
        // Packets that came with the last bytes are still handed out before the connection counts as gone.
        if (closing && packets.Count == 0) Close();
    }

    void Write(Socket s)
    {
        while (sending.Readable > 0)
        {
            var n = s.Send(sending.Peek, SocketFlags.None, out var error);
            if (error == SocketError.WouldBlock) return;
            if (error != SocketError.Success) { closing = true; return; }
            sending.Skip(n);
        }
    }

    void Read(Socket s)
    {
        if (!decoder.Decode(receiving, packets)) closing = true;
        while (!closing && receiving.Writable > 0)
        {
            var n = s.Receive(receiving.Reserve(Math.Min(readSize, receiving.Writable)), SocketFlags.None, out var error);
            if (error == SocketError.WouldBlock) return;
            if (error != SocketError.Success || n == 0)
            {
                closing = true;
                return;
            }
            receiving.Advance(n);
            if (!decoder.Decode(receiving, packets)) closing = true;
        }
    }

    /// <summary>Drops the packet when there is no connection, or one that is about to end.</summary>
    public void Send(C2SPacket packet)
    {
        if (!IsConnected || closing) return;
        if (sending.Writable < Frame.HeaderSize + PackageEncoder.SizeOf(packet))
        {
            Log.Error("The send buffer is full !");
            closing = true;
            return;
        }
        encoder.Encode(sending, packet);
        if (socket is { } s) Write(s);
    }

    /// <summary>Packets that have come and were not taken yet.</summary>
    public int Waiting => packets.Count;

    public S2CPacket? Receive() => packets.TryDequeue(out var packet) ? packet : null;

    public void Close()
    {
        var outcome = connected;
        connected = null;
        Drop();
        outcome?.Invoke(SocketError.OperationAborted);
    }

    void Drop()
    {
        IsConnected = closing = false;
        socket?.Dispose();
        socket = null;
        sending.Clear();
        receiving.Clear();
        packets.Clear();
    }
}
