namespace Halvost.Server;

/// <summary>The lucky wheel.</summary>
sealed class TurntableFeature : Feature
{
    public override void Create(Player player) => player.Data.TurntableData = new();
    public override void NewDay(Player player, BegunDay day) => player.Data.TurntableData = new();
}
