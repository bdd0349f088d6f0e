namespace Halvost.Server;

/// <summary>Tells once a day that the player is there, also of one who has stayed over midnight.</summary>
sealed class PresenceFeature : Feature
{
    // After the lists of tasks that begin with the day.
    public override int Order => 200;

    public override void NewDay(Player player, BegunDay day) => player.Own.HasBeenHere = false;

    public override void Refresh(Player player)
    {
        if (player.Own.HasBeenHere) return;
        player.Own.HasBeenHere = true;
        player.Did(TaskActionType.WeeklyLogins);
    }
}

public sealed partial class Memory
{
    /// <summary>Today.</summary>
    public bool HasBeenHere { get; set; }
}
