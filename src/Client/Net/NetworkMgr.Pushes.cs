using Google.Protobuf;

namespace Halvost.Game;

public sealed partial class NetworkMgr
{
    readonly HashSet<Delegate> heard = [];

    /// <summary>Listens to a push, once, however many logins ask for it.</summary>
    public void Hear<T>(Action<T> handler) where T : class, IMessage
    {
        if (heard.Add(handler)) AddMsgListener(ProtocolRegistry.IdOf(typeof(T)), message =>
        {
            if (message is T push) handler(push);
        });
    }

    /// <summary>Hands a message to those who listen for it, as if the server had sent it unasked.</summary>
    public void Deliver(IMessage push) => InvokeMsgListeners(new S2CPacket { MsgId = (int)ProtocolRegistry.IdOf(push), ProtoData = push });
}
