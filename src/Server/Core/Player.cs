using System.Text.Json;
using System.Text.Json.Serialization;
using Buf;
using Google.Protobuf;

namespace Halvost.Server;

/// <summary>An account: who may log in, and where he was last.</summary>
public sealed class Account
{
    public int Uid { get; set; }
    public string Device { get; set; } = "";
    /// <summary>Hash of the credential; the credential itself is only ever with its owner.</summary>
    public string Auth { get; set; } = "";
    public string Token { get; set; } = "";
    public string FirstVersion { get; set; } = "";
    public int FirstLogin { get; set; }
    public int LastLogin { get; set; }
    public int LastServerId { get; set; }
    public bool Banned { get; set; }
}

/// <summary>
/// A character. Its state is the protocol's own records, exactly as the login snapshot carries them, plus what only
/// the world needs to remember.
/// </summary>
public sealed class Player
{
    public Player(int uid, int accountUid, int serverId)
    {
        (Uid, AccountUid, ServerId) = (uid, accountUid, serverId);
        Bag = new Bag(this);
    }

    public int Uid { get; }
    public int AccountUid { get; }
    public int ServerId { get; }

    public S2CServerLogin Data { get; private set; } = new();
    public Memory Own { get; private set; } = new();
    public Bag Bag { get; }

    /// <summary>The connection that plays this character now.</summary>
    public Link? Link { get; set; }

    /// <summary>Rises with each snapshot: tells whether the client already holds an earlier answer's effect.</summary>
    public int Login { get; set; }

    /// <summary>Recent answers by request, oldest first, also of earlier connections and runs.</summary>
    internal OrderedAnswers Answers { get; } = new();

    byte[] savedData = [], savedOwn = [];

    /// <summary>The state as bytes, and from now on the state that a refused request falls back to.</summary>
    internal (byte[] Data, byte[] Own) Save() =>
        (savedData = Data.ToByteArray(), savedOwn = JsonSerializer.SerializeToUtf8Bytes(Own, MemoryJson.Default.Memory));

    internal void Restore(byte[] data, byte[] own)
    {
        (savedData, savedOwn) = (data, own);
        Undo();
    }

    internal void Undo()
    {
        Data = S2CServerLogin.Parser.ParseFrom(savedData);
        Own = JsonSerializer.Deserialize(savedOwn, MemoryJson.Default.Memory) ?? new();
    }
}

/// <summary>
/// What the world remembers of a character beyond the snapshot. Each feature adds its own part as a partial class in
/// its own folder: plain properties, no references to others.
/// </summary>
public sealed partial class Memory
{
    /// <summary>The day on which the player was last looked after.</summary>
    public int LastDay { get; set; }
    public int Created { get; set; }
    public long LastSeen { get; set; }
}

[JsonSerializable(typeof(Memory))]
sealed partial class MemoryJson : JsonSerializerContext;

/// <summary>A stored answer. The net changes tell what a repetition must undo on a client that has logged in since.</summary>
public sealed record Answer(string Guid, int MsgId, byte[] Data, byte[] Changes, int Login);

/// <summary>The last answers of a player; a request is never repeated later than that.</summary>
sealed class OrderedAnswers
{
    public const int Limit = 64;

    readonly Dictionary<string, Answer> byGuid = [];
    readonly Queue<string> order = new();

    public Answer? Find(string guid) => byGuid.GetValueOrDefault(guid);

    /// <summary>Adds one and tells which has become too old, if any.</summary>
    public string? Add(Answer answer)
    {
        if (!byGuid.TryAdd(answer.Guid, answer)) return null;
        order.Enqueue(answer.Guid);
        if (order.Count <= Limit) return null;
        var old = order.Dequeue();
        byGuid.Remove(old);
        return old;
    }
}
