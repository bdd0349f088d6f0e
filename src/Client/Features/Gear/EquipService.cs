using Buf;

namespace Halvost.Game;

/// <summary>An older protocol for weapons and armours. The snapshot holds nothing of it.</summary>
public sealed partial class EquipService : Singleton<EquipService>
{
    public void Init(S2CServerLogin login) { }
}
