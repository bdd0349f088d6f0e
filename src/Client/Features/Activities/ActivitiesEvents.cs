namespace Halvost.Game;

public sealed record Diary7DataChangeEvent : Signal<Diary7DataChangeEvent>;

/// <summary>The server has counted something for the diary or the path of growth.</summary>
public sealed record ActivityProgressEvent : Signal<ActivityProgressEvent>;
