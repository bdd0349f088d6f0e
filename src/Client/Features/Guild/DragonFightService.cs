namespace Halvost.Game;

/// <summary>The guild's fight against the dragon.</summary>
[Service(490)]
public sealed partial class DragonFightService : Service<DragonFightService>;
