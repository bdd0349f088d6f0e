using Buf;
using Google.Protobuf;

namespace Halvost.Game;

public sealed partial class NetworkMgr
{
    /// <summary>Hands a message to those who listen for it, as if the server had sent it unasked.</summary>
    public void Deliver(IMessage push) => InvokeMsgListeners(new S2CPacket { MsgId = (int)ProtocolRegistry.IdOf(push), ProtoData = push });
}
