namespace Halvost.Game;

/// <summary>An older protocol for weapons and armours. The snapshot holds nothing of it.</summary>
[Service(300)]
public sealed partial class EquipService : Service<EquipService>;
