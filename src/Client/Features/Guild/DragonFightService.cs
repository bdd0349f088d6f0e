namespace Halvost.Game;

/// <summary>The guild's fight against the dragon.</summary>
public sealed partial class DragonFightService : Singleton<DragonFightService>
{
    public void Init() { }
}
