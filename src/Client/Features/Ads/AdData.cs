namespace Halvost.Game.Account;

/// <summary>Videos that the player has watched, by the ad's id. Only this device counts them.</summary>
public sealed class AdData
{
    public Dictionary<int, int> SeeDays { get; set; } = [];

    /// <summary>Also what opens entries that ask for a video once.</summary>
    public Dictionary<int, int> SeeTotals { get; set; } = [];

    /// <summary>From when the next one may be watched; of ads that give a time, its seconds.</summary>
    public Dictionary<int, int> SeeTimes { get; set; } = [];

    public int AllSeeAdCnt { get; set; }

    /// <summary>Number of the day that <see cref="SeeDays"/> counts.</summary>
    public long Day { get; set; }
    public DayLog Days { get; set; } = new();
    public HeldTimes Times { get; set; } = new();
}
