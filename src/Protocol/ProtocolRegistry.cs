using System.Collections.Concurrent;
using Google.Protobuf;

namespace Buf;

/// <summary>
/// Ties each value of <see cref="Msg"/> to the message that bears its name, both ways.
/// A message type is looked up when it is first needed: start-up would otherwise load every one of them.
/// </summary>
public static class ProtocolRegistry
{
    static readonly Dictionary<int, Entry> Entries = ReadIds();
    static readonly ConcurrentDictionary<Type, Msg> Ids = new();

    /// <summary>The message type of an id, or none for an id without a message.</summary>
    public static Type? TypeOf(Msg id) => Entries.GetValueOrDefault((int)id)?.Type;

    /// <summary>The message name of an id, for log lines; an unknown id gives its number.</summary>
    public static string NameOf(Msg id) => Entries.GetValueOrDefault((int)id)?.Name ?? id.ToString();

    /// <summary>A new message with every field at its default.</summary>
    public static IMessage Create(Msg id) =>
        TypeOf(id) is { } type
            ? (IMessage)Activator.CreateInstance(type)!
            : throw new InvalidOperationException($"Convert ProtoData Error! Type: MsgId:{(int)id}");

    /// <exception cref="InvalidOperationException">The id has no message.</exception>
    /// <exception cref="InvalidProtocolBufferException">The bytes are no such message.</exception>
    public static IMessage Parse(Msg id, ReadOnlySpan<byte> data)
    {
        var message = Create(id);
        message.MergeFrom(data);
        return message;
    }

    /// <exception cref="InvalidOperationException">The message is a record: it only travels inside others.</exception>
    public static Msg IdOf(IMessage message) => IdOf(message.GetType());

    public static Msg IdOf(Type type) => Ids.GetOrAdd(type, static t =>
        Enum.TryParse<Msg>(t.Name, out var id) && TypeOf(id) == t
            ? id
            : throw new InvalidOperationException($"Convert Type to Msg Error! {t.Name}: Proto_Msg.proto has no number for it"));

    /// <summary>The id that answers a request, or <see cref="Msg.None"/> for an id that expects no answer.</summary>
    public static Msg ReplyOf(Msg request) => Entries.GetValueOrDefault((int)request)?.Reply ?? Msg.None;

    static Dictionary<int, Entry> ReadIds()
    {
        var names = Enum.GetNames<Msg>();
        var ids = (int[])Enum.GetValuesAsUnderlyingType<Msg>();
        var entries = new Dictionary<int, Entry>(names.Length);
        for (var i = 0; i < names.Length; i++)
        {
            entries.Add(ids[i], new Entry(names[i]));
            if (names[i].StartsWith("S2C", StringComparison.Ordinal)
                && entries.TryGetValue(ids[i] - 1, out var request)
                && request.Name.StartsWith("C2S", StringComparison.Ordinal))
                request.Reply = (Msg)ids[i];
        }
        return entries;
    }

    sealed class Entry(string name)
    {
        Type? type;

        public string Name => name;
        public Msg Reply { get; set; }
        public Type? Type => type ??= typeof(Msg).Assembly.GetType("Buf." + name);
    }
}
