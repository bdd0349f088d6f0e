namespace Halvost.Game;

public sealed record AssignmentChange(int AssignmentId, bool IsCompleted, int Progress) : IEventMessage
{
    public static void SendEventMessage(int assignmentId, bool isCompleted, int progress) =>
        Events.Send(new AssignmentChange(assignmentId, isCompleted, progress));
}

public sealed record AssignmentComplete(int AssignmentId) : IEventMessage
{
    public static void SendEventMessage(int assignmentId) => Events.Send(new AssignmentComplete(assignmentId));
}

public sealed record AssignmentAnimComplete : Signal<AssignmentAnimComplete>;
public sealed record AssignmentBoomTaskStartEvent : Signal<AssignmentBoomTaskStartEvent>;
public sealed record AssignmentDailyChange : Signal<AssignmentDailyChange>;
public sealed record AssignmentDailyReceiveEvent : Signal<AssignmentDailyReceiveEvent>;
