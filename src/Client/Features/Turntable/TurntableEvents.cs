namespace Halvost.Game;

public sealed record TurntableDataChangeEvent : Signal<TurntableDataChangeEvent>;
