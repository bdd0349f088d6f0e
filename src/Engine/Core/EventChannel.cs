namespace Halvost.Engine;

/// <summary>The handlers of one message class.</summary>
abstract class EventChannel
{
    static readonly Dictionary<Type, EventChannel> all = [];

    protected EventChannel(Type message) => all[message] = this;

    /// <summary>Null for a class that nobody ever subscribed to or sent.</summary>
    public static EventChannel? Find(Type message) => all.GetValueOrDefault(message);

    public static void ClearAll()
    {
        foreach (var channel in all.Values)
            channel.Remove(null, null);
    }

    /// <summary>Subscriptions to all messages.</summary>
    public static int Count => all.Values.Sum(static c => c.Handlers);

    protected abstract int Handlers { get; }

    public abstract void SendAny(IEventMessage message);

    /// <summary>Null stands for every group, or for every handler.</summary>
    public abstract void Remove(EventGroup? group, Delegate? handler);
}

sealed class EventChannel<T>() : EventChannel(typeof(T)) where T : class, IEventMessage
{
    public static readonly EventChannel<T> Instance = new();

    Slot[] slots = new Slot[4];
    int count;
    int sending;
    bool hasGaps;

    // Handler is null in a slot that was given up while a message was under way.
    record struct Slot(EventGroup Group, Action<T>? Handler);

    protected override int Handlers => slots.Take(count).Count(static s => s.Handler is not null);

    public bool Add(EventGroup group, Action<T> handler)
    {
        for (var i = 0; i < count; i++)
        {
            if (slots[i].Group == group && handler.Equals(slots[i].Handler))
                return false;
        }
        if (count == slots.Length)
            Array.Resize(ref slots, count * 2);
        slots[count++] = new(group, handler);
        return true;
    }

    public override void Remove(EventGroup? group, Delegate? handler)
    {
        for (var i = 0; i < count; i++)
        {
            if ((group is null || slots[i].Group == group) && (handler is null || handler.Equals(slots[i].Handler)))
            {
                slots[i].Handler = null;
                hasGaps = true;
            }
        }
        if (sending == 0)
            CloseGaps();
    }

    public override void SendAny(IEventMessage message) => Send((T)message);

    public void Send(T message)
    {
        // Later subscribers stand behind this count and hear the next message.
        var last = count;
        sending++;
        for (var i = 0; i < last; i++)
        {
            var handler = slots[i].Handler;
            if (handler is null)
                continue;
            try { handler(message); }
            catch (Exception e) { Log.Exception(e, $"{typeof(T).Name} in {handler.Method.DeclaringType?.Name}.{handler.Method.Name}"); }
        }
        if (--sending == 0)
            CloseGaps();
    }

    void CloseGaps()
    {
        if (!hasGaps)
            return;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            if (slots[i].Handler is not null)
                slots[kept++] = slots[i];
        }
        Array.Clear(slots, kept, count - kept);
        count = kept;
        hasGaps = false;
    }
}
