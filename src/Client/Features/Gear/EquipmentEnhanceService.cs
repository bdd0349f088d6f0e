using Buf;

namespace Halvost.Game;

/// <summary>What the player has put into the places of the merge board's equipment.</summary>
public sealed partial class EquipmentEnhanceService : Singleton<EquipmentEnhanceService>
{
    public EquipmentEnhanceData EquipmentEnhanceData { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        EquipmentEnhanceData = login.EquipmentEnhanceData ?? new();
    }
}
