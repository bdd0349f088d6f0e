namespace Cfg;

/// <summary>Where a task of the main line is done, and where a tap on it leads.</summary>
public enum TaskPlace
{
    Fight,
    Board,
    Summons,
    Dungeons,
    Mine,
    Heroes,
    Relics,
    Blessings,
    IdleIncome,
    Plaza,
}
