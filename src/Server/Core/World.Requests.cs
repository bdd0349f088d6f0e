using Buf;
using Google.Protobuf;

namespace Halvost.Server;

public sealed partial class World
{
    void Handle(Link link, C2SPacket packet)
    {
        var id = (Msg)packet.MsgId;
        if (!Registry.Handlers.TryGetValue(id, out var handler))
        {
            Log($"no handler for {id}");
            Reply(link, packet, ErrorCode.Error);
            return;
        }
        var standing = link.Player is not null ? Standing.Player : link.Account is not null ? Standing.Account : Standing.Stranger;
        if (standing < handler.Needs)
        {
            Reply(link, packet, ErrorCode.TokenInvalid);
            return;
        }
        if (handler.Needs == Standing.Player && link.Player!.Answers.Find(packet.Guid) is { } known)
        {
            Repeat(link, handler, known);
            return;
        }
        var call = new Call(this, link);
        try
        {
            var request = ProtocolRegistry.Parse(id, packet.Data.Span);
            link.Player?.Bag.Begin();
            var reply = handler.Run(call, request);
            Finish(call, packet, handler, reply);
        }
        catch (Refusal refusal)
        {
            Undo(call);
            Log($"{id} refused: {refusal.Message}");
            Reply(link, packet, refusal.Code);
        }
        catch (InvalidProtocolBufferException) { link.Close(); }
        catch (Exception e)
        {
            Undo(call);
            Log($"{id} failed: {e}");
            Reply(link, packet, ErrorCode.Error);
        }
    }

    static void Undo(Call call)
    {
        foreach (var player in call.Touched) player.Undo();
    }

    /// <summary>Saves what the request changed together with its answer, then sends the answer and what follows it.</summary>
    void Finish(Call call, C2SPacket packet, IHandler handler, IMessage reply)
    {
        var link = call.Link;
        var data = reply.ToByteArray();
        var msg = (int)ProtocolRegistry.ReplyOf((Msg)packet.MsgId);
        if (call.Touched.Count > 0)
            Store.Together(() =>
            {
                foreach (var player in call.Touched) Store.SavePlayer(player);
                if (handler.Needs != Standing.Player) return;
                var changes = new S2CMsgPropsDatUpdate { DropDatas = { call.Player.Bag.Gains }, CostDatas = { call.Player.Bag.Costs } };
                Store.SaveAnswer(call.Player, new(packet.Guid, msg, data, changes.ToByteArray(), call.Player.Login));
            });
        link.Send(new S2CPacket { Guid = packet.Guid, MsgId = msg, Data = ByteString.CopyFrom(data) });
        foreach (var message in call.Later) Push(link, message);
    }

    /// <summary>
    /// The client asks again for what it never saw answered. When it has logged in since, its fresh snapshot already
    /// holds the effect, and it will apply the answer's changes once more: so its costs are given back before the
    /// answer and its gains are taken away after it, never the other way round, since a count can't fall below zero.
    /// </summary>
    void Repeat(Link link, IHandler handler, Answer known)
    {
        var changes = S2CMsgPropsDatUpdate.Parser.ParseFrom(known.Changes);
        var held = known.Login != link.Player!.Login;
        if (held && changes.CostDatas.Count > 0) Push(link, new S2CMsgPropsDatUpdate { DropDatas = { changes.CostDatas } });
        link.Send(new S2CPacket { Guid = known.Guid, MsgId = known.MsgId, Data = held ? handler.Again(ProtocolRegistry.Parse((Msg)known.MsgId, known.Data)).ToByteString() : ByteString.CopyFrom(known.Data) });
        if (held && changes.DropDatas.Count > 0) Push(link, new S2CMsgPropsDatUpdate { CostDatas = { changes.DropDatas } });
    }

    static void Reply(Link link, C2SPacket packet, ErrorCode error) => link.Send(new S2CPacket
    {
        Guid = packet.Guid, Error = error, MsgId = (int)ProtocolRegistry.ReplyOf((Msg)packet.MsgId),
    });

    public static void Push(Link link, IMessage message) => link.Send(new S2CPacket
    {
        Guid = Guid.NewGuid().ToString(), MsgId = (int)ProtocolRegistry.IdOf(message), Data = message.ToByteString(),
    });

    /// <summary>Reaches the player if he is connected and has applied his snapshot; nobody waits for it otherwise.</summary>
    public static void Push(Player player, IMessage message)
    {
        if (player.Link is { IsReady: true, IsClosed: false } link) Push(link, message);
    }
}
