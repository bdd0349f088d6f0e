namespace Halvost.Game;

public sealed record ReSearchStartEvent : Signal<ReSearchStartEvent>;
public sealed record ReSearchSpeedEvent : Signal<ReSearchSpeedEvent>;
