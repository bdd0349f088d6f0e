using System.Buffers.Binary;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>The frame on the wire: ten bytes of header, which is the encoding of its two fixed fields, then an envelope.</summary>
static class Frame
{
    public const int HeaderSize = 10, BodyMaxSize = 262144;
    const byte msgIdTag = 0x0D, lengthTag = 0x15;

    public static void WriteHeader(Span<byte> to, int msgId, int length)
    {
        to[0] = msgIdTag;
        BinaryPrimitives.WriteInt32LittleEndian(to[1..], msgId);
        to[5] = lengthTag;
        BinaryPrimitives.WriteInt32LittleEndian(to[6..], length);
    }

    public static bool ReadHeader(ReadOnlySpan<byte> from, out int msgId, out int length)
    {
        msgId = BinaryPrimitives.ReadInt32LittleEndian(from[1..]);
        length = BinaryPrimitives.ReadInt32LittleEndian(from[6..]);
        return from[0] == msgIdTag && from[5] == lengthTag;
    }
}

public sealed class PackageEncoder
{
    public static int SizeOf(C2SPacket packet) => packet.CalculateSize();

    /// <summary>Appends one frame.</summary>
    public void Encode(RingBuffer buffer, C2SPacket packet)
    {
        var size = packet.CalculateSize();
        var frame = buffer.Reserve(Frame.HeaderSize + size);
        Frame.WriteHeader(frame, packet.MsgId, size);
        packet.WriteTo(frame[Frame.HeaderSize..]);
        buffer.Advance(frame.Length);
    }
}

public sealed class PackageDecoder
{
    // What the game has not taken yet stays in the buffer, and when that is full the server has to wait.
    const int readyLimit = 256;

    /// <summary>Takes the complete frames. False: the bytes are no stream of the game, and the connection must end.</summary>
    public bool Decode(RingBuffer buffer, Queue<S2CPacket> output)
    {
        while (buffer.Readable >= Frame.HeaderSize && output.Count < readyLimit)
        {
            // A bad header is told by its first bytes; waiting for a body that long would wait for ever.
            if (!Frame.ReadHeader(buffer.Peek, out var msgId, out var length) || length < 0)
            {
                Log.Error($"The decode package {msgId} has no valid header !");
                return false;
            }
            if (length > Frame.BodyMaxSize)
            {
                Log.Error($"The decode package {msgId} body size is larger than {Frame.BodyMaxSize} !");
                return false;
            }
            if (buffer.Readable < Frame.HeaderSize + length) return true;
            try { output.Enqueue(S2CPacket.Parser.ParseFrom(buffer.Peek.Slice(Frame.HeaderSize, length))); }
            catch (InvalidProtocolBufferException e)
            {
                Log.Error($"The decode package {msgId} can't be read: {e.Message}");
                return false;
            }
            buffer.Skip(Frame.HeaderSize + length);
        }
        return true;
    }
}
