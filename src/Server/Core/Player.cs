using System.Text.Json;
using System.Text.Json.Serialization;

namespace Halvost.Server;

/// <summary>
/// A character. Its state is the protocol's own records, exactly as the login snapshot carries them, plus what only
/// the world needs to remember.
/// </summary>
public sealed class Player
{
    byte[]? savedData, savedOwn, nextData, nextOwn;

    public Player(World world, int uid, int accountUid, int serverId)
    {
        (World, Uid, AccountUid, ServerId) = (world, uid, accountUid, serverId);
        Bag = new Bag(this);
    }

    public World World { get; }
    public int Uid { get; }
    public int AccountUid { get; }
    public int ServerId { get; }
    /// <summary>The clock's time, or the moment for which a citizen's records are worked out.</summary>
    public long Now => Moment ?? World.Clock.Now;
    internal long? Moment { get; init; }

    /// <summary>For every stored moment that keeps him waiting, or only tells when something was: see <see cref="StoredTime"/>.</summary>
    internal T Mend<T>(T time, long ahead = 0) where T : struct, IBinaryInteger<T> => StoredTime.Mend(time, Now, ahead);

    /// <summary>For every stored moment until which he owns something, or up to which he has been paid: see <see cref="HeldTimes"/>.</summary>
    internal T Mend<T>(string what, T time, long ahead = 0) where T : struct, IBinaryInteger<T> => Own.Times.Mend(what, time, Now, ahead, Own.Days);

    /// <summary>Its first half: what was shortened comes back, and nothing more is shortened.</summary>
    internal T Restore<T>(string what, T time, long ahead = 0) where T : struct, IBinaryInteger<T> => Own.Times.Restore(what, time, Now, ahead, Own.Days);

    /// <summary>Stores a moment until which he owns something.</summary>
    internal T Begin<T>(string what, T time) where T : struct, IBinaryInteger<T> => Own.Times.Begin(what, time, Now, Own.Days);

    public S2CServerLogin Data { get; private set; } = new();
    public Memory Own { get; private set; } = new();
    public Bag Bag { get; }

    /// <summary>The connection that plays this character now.</summary>
    public Link? Link { get; set; }

    /// <summary>Rises with each snapshot: tells whether the client already holds an earlier answer's effect.</summary>
    internal int Login { get; set; }

    /// <summary>Recent answers by request, also of earlier connections and runs.</summary>
    internal RecentAnswers Answers { get; } = new();

    /// <summary>The guest of a farm whom he has met last, and the pet that fights for him.</summary>
    internal (int Uid, int Pet) Rival { get; set; }

    public bool IsOpen(SystemUnLockType system) => !Unlocking.IsLocked(system, Data.SystemUnlockData.UnlockedSystems);

    /// <summary>Tells everything that counts tasks.</summary>
    /// <param name="kind">Of what: an equipment type, a kind of item, a stage type; 0 where there is only one.</param>
    public void Did(TaskActionType action, int times = 1, int kind = 0)
    {
        if (times <= 0) return;
        foreach (var feature in Registry.Features) feature.Did(this, action, times, kind);
    }

    /// <summary>The state as bytes, null when it is as saved. It counts as saved only after <see cref="Keep"/>.</summary>
    internal (byte[] Data, byte[] Own)? Save()
    {
        var (data, own) = (Data.ToByteArray(), JsonSerializer.SerializeToUtf8Bytes(Own, MemoryJson.Default.Memory));
        if (data.AsSpan().SequenceEqual(savedData) && own.AsSpan().SequenceEqual(savedOwn)) return null;
        (nextData, nextOwn) = (data, own);
        return (data, own);
    }

    internal void Keep()
    {
        if (nextData is not null) (savedData, savedOwn, nextData, nextOwn) = (nextData, nextOwn, null, null);
    }

    internal void Clear() => (Data, Own) = (new(), new());

    internal void Restore(byte[] data, byte[] own)
    {
        (savedData, savedOwn) = (data, own);
        Undo();
    }

    /// <summary>Whether these bytes are a character. Where they are not, it throws or says so.</summary>
    internal static bool CanRead(byte[] data, byte[] own) =>
        S2CServerLogin.Parser.ParseFrom(data).PlayerData is not null && JsonSerializer.Deserialize(own, MemoryJson.Default.Memory) is not null;

    /// <summary>Back to what was saved last. False for one who never was.</summary>
    internal bool Undo()
    {
        nextData = nextOwn = null;
        if (savedData is null || savedOwn is null) return false;
        Data = S2CServerLogin.Parser.ParseFrom(savedData);
        Own = JsonSerializer.Deserialize(savedOwn, MemoryJson.Default.Memory) ?? new();
        return true;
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
    public DayLog Days { get; set; } = new();
    public HeldTimes Times { get; set; } = new();
    /// <summary>The last day on which he was here.</summary>
    public int LastActiveDay { get; set; }
    public int CreatedDay { get; set; }
    public long LastSeen { get; set; }
}

[JsonSerializable(typeof(Memory))]
sealed partial class MemoryJson : JsonSerializerContext;

/// <summary>An answer kept for the case that it is asked for again.</summary>
/// <param name="Login">Of the character when it was given; -1 for an earlier run of the world.</param>
sealed record Answer(string Guid, int MsgId, byte[] Data, int Login);

/// <summary>The last answers of a player; a request is never repeated later than that.</summary>
sealed class RecentAnswers
{
    public const int Limit = 256;

    readonly Dictionary<string, Answer> byGuid = [];
    readonly Queue<string> order = new();

    public Answer? Find(string guid) => byGuid.GetValueOrDefault(guid);

    /// <summary>The one that the next answer will push out.</summary>
    public string? Oldest => order.Count < Limit ? null : order.Peek();

    public void Add(Answer answer)
    {
        if (!byGuid.TryAdd(answer.Guid, answer)) return;
        if (Oldest is { } old)
        {
            order.Dequeue();
            byGuid.Remove(old);
        }
        order.Enqueue(answer.Guid);
    }
}
