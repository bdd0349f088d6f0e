namespace Halvost.Game;

/// <summary>What the player has put into the places of the merge board's equipment.</summary>
[Service(190)]
public sealed partial class EquipmentEnhanceService : Service<EquipmentEnhanceService>
{
    public EquipmentEnhanceData EquipmentEnhanceData { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        EquipmentEnhanceData = login.EquipmentEnhanceData ?? new();
        DataMgr.Inst.InitEquipmentEnhance();
    }

    /// <summary>Raises a place by that many levels at once. A refusal changes nothing.</summary>
    public async Task<Result<S2CEquipmentEnhance>> RequestEquipmentEnhance(EquipmentType type, int pos, int addLevel)
    {
        var request = new C2SEquipmentEnhance { EquipmentType = (int)type, Pos = pos, AddLevel = addLevel };
        var result = await Ask<S2CEquipmentEnhance>(request, reply => EquipmentEnhanceData.TypeEnhanceData[reply.EquipType] = reply.EnhanceData, quiet: true);
        if (result.Ok) DataMgr.Inst.RefreshEnhanceStatsValues();
        return result;
    }

    /// <summary>Lets a place rise further. Its stats stay.</summary>
    public Task<Result<S2CEquipmentEnhanceBreak>> RequestEquipmentEnhanceBreak(EquipmentType type, int pos) =>
        Ask<S2CEquipmentEnhanceBreak>(new C2SEquipmentEnhanceBreak { EquipmentType = (int)type, Pos = pos },
            reply => EquipmentEnhanceData.TypeEnhanceData[(int)type] = reply.EnhanceData, quiet: true);
}
