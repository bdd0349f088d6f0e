using Google.Protobuf;

namespace Buf;

public partial class C2SPacket
{
    /// <summary>The request that <see cref="Data"/> was made from. Never sent, copied or compared.</summary>
    public IMessage? OriginalData { get; set; }
}

public partial class S2CPacket
{
    /// <summary>The message read from <see cref="Data"/>; none with an error. Never sent, copied or compared.</summary>
    public IMessage? ProtoData { get; set; }
}
