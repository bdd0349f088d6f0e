namespace Halvost.Game;

public sealed record GuideStartEvent(int GuideId) : IEventMessage
{
    public static void SendEventMessage(int guideId) => Events.Send(new GuideStartEvent(guideId));
}

public sealed record GuideStepStartEvent(int GuideStepId) : IEventMessage
{
    public static void SendEventMessage(int guideStepId) => Events.Send(new GuideStepStartEvent(guideStepId));
}

public sealed record GuideStepOverEvent(int GuideStepId) : IEventMessage
{
    public static void SendEventMessage(int guideStepId) => Events.Send(new GuideStepOverEvent(guideStepId));
}

public sealed record GuideOverEvent(int GuideId) : IEventMessage
{
    public static void SendEventMessage(int guideId) => Events.Send(new GuideOverEvent(guideId));
}
