namespace Halvost.Game.Account;

/// <summary>The player's switches: 1 is on.</summary>
public sealed class SettingData
{
    public int Music { get; set; } = 1;
    public int Sound { get; set; } = 1;
    public int Shake { get; set; } = 1;
    public int Power { get; set; } = 1;
}

/// <summary>A set of tasks that ends at a time. Only this device knows it.</summary>
public sealed class AssignmentBoomData
{
    /// <summary>Places of the rewards that were taken.</summary>
    public List<int> Receives { get; set; } = [];

    /// <summary>Unix seconds, 0 for none.</summary>
    public int EndTime { get; set; }

    /// <summary>Row of the set that runs, 0 for none.</summary>
    public int StartCfgId { get; set; }

    /// <summary>The time is over, and all that was earned in it has been fetched.</summary>
    public bool IsSettled { get; set; }
}

/// <summary>The relics in use, by class. Which ones are owned, and their levels, the items tell.</summary>
public sealed class RelicData
{
    public const int Classes = 8;

    public int[] UsingRelicIds { get; set; } = new int[Classes];
}
