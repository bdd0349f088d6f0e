namespace Halvost.Game;

/// <summary>A message without payload: something changed, and who hears it reads the new state.</summary>
public abstract record Signal<T> : IEventMessage where T : Signal<T>, new()
{
    static readonly T message = new();

    public static void SendEventMessage() => Events.Send(message);
}
