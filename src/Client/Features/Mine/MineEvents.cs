namespace Halvost.Game;

/// <summary>The mine's tasks of the day, or what of them is done.</summary>
public sealed record AssignmentMineDailyChange : Signal<AssignmentMineDailyChange>;

/// <summary>The whole record is another one: after a login, or a new day.</summary>
public sealed record MineDataChange : Signal<MineDataChange>;

/// <summary>The machine is to dig so many rows with that tool.</summary>
public sealed record MineVipEvent(int Line, PropsType PropsType) : IEventMessage
{
    public static void SendEventMessage(int line, PropsType type) => Events.Send(new MineVipEvent(line, type));
}
