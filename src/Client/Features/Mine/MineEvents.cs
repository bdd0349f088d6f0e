namespace Halvost.Game;

/// <summary>The mine's tasks of the day, or what of them is done.</summary>
public sealed record AssignmentMineDailyChange : Signal<AssignmentMineDailyChange>;
