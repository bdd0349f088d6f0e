namespace Halvost.Engine;

/// <summary>Marks a class as a message of <see cref="Events"/>.</summary>
public interface IEventMessage;

/// <summary>
/// The event bus. A message reaches the handlers of its exact class, in the order in which they subscribed.
/// Handlers may send, subscribe and unsubscribe: who leaves is not called any more, who comes hears the next message.
/// </summary>
public static class Events
{
    static readonly Queue<Posted> posts = new();

    readonly record struct Posted(EventChannel Channel, IEventMessage Message, long Frame);

    /// <summary>Calls every handler before it returns. A handler's exception is logged and the next one is called.</summary>
    public static void Send<T>(T message) where T : class, IEventMessage
    {
        if (message.GetType() == typeof(T))
            EventChannel<T>.Instance.Send(message);
        else
            EventChannel.Find(message.GetType())?.SendAny(message);
    }

    /// <summary>Sends the message in the next frame.</summary>
    public static void Post<T>(T message) where T : class, IEventMessage
    {
        var channel = message.GetType() == typeof(T) ? EventChannel<T>.Instance : EventChannel.Find(message.GetType());
        if (channel is not null)
            posts.Enqueue(new(channel, message, Time.Frame));
    }

    /// <summary>Sends what earlier frames posted; called by the engine's step.</summary>
    public static void Update()
    {
        while (posts.TryPeek(out var next) && next.Frame < Time.Frame)
        {
            posts.Dequeue();
            next.Channel.SendAny(next.Message);
        }
    }

    /// <summary>Drops all posts and subscriptions.</summary>
    public static void Reset()
    {
        posts.Clear();
        EventChannel.ClearAll();
    }
}

/// <summary>The subscriptions of one receiver, which drops them all at once.</summary>
public sealed class EventGroup
{
    readonly List<EventChannel> channels = [];

    /// <summary>
    /// One handler may serve several classes when it takes <see cref="IEventMessage"/>.
    /// A subscription that this group already holds is ignored with a warning.
    /// </summary>
    public void AddListener<T>(Action<T> handler) where T : class, IEventMessage
    {
        if (!EventChannel<T>.Instance.Add(this, handler))
        {
            Log.Warn($"{typeof(T).Name} is already heard by {handler.Method.DeclaringType?.Name}.{handler.Method.Name}");
            return;
        }
        if (!channels.Contains(EventChannel<T>.Instance))
            channels.Add(EventChannel<T>.Instance);
    }

    public void RemoveListener<T>(Action<T> handler) where T : class, IEventMessage =>
        EventChannel<T>.Instance.Remove(this, handler);

    public void RemoveAllListener()
    {
        foreach (var channel in channels)
            channel.Remove(this, null);
        channels.Clear();
    }

    public void Clear() => RemoveAllListener();
}
