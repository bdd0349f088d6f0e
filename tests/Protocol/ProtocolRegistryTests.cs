using Google.Protobuf.Reflection;

namespace Halvost.Tests.Protocol;

public class ProtocolRegistryTests
{
    static readonly Msg[] WithoutMessage =
        [Msg.None, Msg.C2SFirstChargeDailyRewards, Msg.S2CFirstChargeDailyRewards, Msg.C2SStartDragonFight, Msg.S2CStartDragonFight];

    static readonly Dictionary<string, MessageDescriptor> Schema =
        typeof(Msg).Assembly.GetTypes().Where(type => type.Name.EndsWith("Reflection") && type != typeof(PacketReflection))
            .Select(type => (FileDescriptor)type.GetProperty("Descriptor")!.GetValue(null)!)
            .SelectMany(file => file.MessageTypes)
            .ToDictionary(message => message.Name);

    [Fact]
    public void EveryIdAndItsMessageFindEachOther()
    {
        var ids = ProtoMsgReflection.Descriptor.EnumTypes.Single().Values;
        var named = new HashSet<string>();
        foreach (var value in ids)
        {
            var id = (Msg)value.Number;
            var name = value.Name["Msg_".Length..].Replace("_", "");
            var type = Schema.GetValueOrDefault(name)?.ClrType;
            named.Add(name);

            Assert.Equal(name, ProtocolRegistry.NameOf(id));
            Assert.Equal(type, ProtocolRegistry.TypeOf(id));
            if (type is null)
            {
                Assert.Contains(id, WithoutMessage);
                Assert.Contains($"MsgId:{value.Number}", Assert.Throws<InvalidOperationException>(() => ProtocolRegistry.Parse(id, [])).Message);
                continue;
            }
            var message = ProtocolRegistry.Parse(id, []);
            Assert.IsType(type, message);
            Assert.Equal(id, ProtocolRegistry.IdOf(message));
        }
        // A message that can be sent but has no id would only be missed when a player needs it.
        Assert.DoesNotContain(Schema.Keys, name => (name.StartsWith("C2S") || name.StartsWith("S2C")) && !named.Contains(name));
    }

    [Fact]
    public void EveryRequestIsAnsweredByTheNextId()
    {
        foreach (var id in Enum.GetValues<Msg>())
        {
            var name = ProtocolRegistry.NameOf(id);
            var isRequest = name.StartsWith("C2S") && id != Msg.C2SMsgAcknowledge;
            Assert.Equal(isRequest ? id + 1 : Msg.None, ProtocolRegistry.ReplyOf(id));
            if (isRequest)
                Assert.Equal("S2C" + name[3..], ProtocolRegistry.NameOf(id + 1));
        }
    }

    [Fact]
    public void UnknownIdsAndRecordsAreRefused()
    {
        Assert.Null(ProtocolRegistry.TypeOf((Msg)501401));
        Assert.Equal(Msg.None, ProtocolRegistry.ReplyOf((Msg)501401));
        Assert.Throws<InvalidOperationException>(() => ProtocolRegistry.Parse((Msg)501401, []));
        Assert.Contains("DeltaProps", Assert.Throws<InvalidOperationException>(() => ProtocolRegistry.IdOf(new DeltaProps())).Message);
        Assert.Throws<InvalidOperationException>(() => ProtocolRegistry.IdOf(new C2SPacket()));
    }
}
