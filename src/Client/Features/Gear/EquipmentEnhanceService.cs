using Buf;
using Cfg;

namespace Halvost.Game;

/// <summary>What the player has put into the places of the merge board's equipment.</summary>
public sealed partial class EquipmentEnhanceService : Singleton<EquipmentEnhanceService>
{
    public EquipmentEnhanceData EquipmentEnhanceData { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        EquipmentEnhanceData = login.EquipmentEnhanceData ?? new();
    }

    /// <summary>Raises a place by that many levels at once. A refusal changes nothing.</summary>
    public async Task<(ErrorCode Error, S2CEquipmentEnhance? Reply)> RequestEquipmentEnhance(EquipmentType type, int pos, int addLevel)
    {
        var request = new C2SEquipmentEnhance { EquipmentType = (int)type, Pos = pos, AddLevel = addLevel };
        var (error, reply, _) = await NetworkMgr.Inst.Request<S2CEquipmentEnhance>(request, quiet: true);
        if (error != ErrorCode.None || reply is null) return (error, reply);
        EquipmentEnhanceData.TypeEnhanceData[reply.EquipType] = reply.EnhanceData;
        HandleCostEvent.Send(reply.CostDatas);
        DataMgr.Inst.RefreshEnhanceStatsValues();
        return (error, reply);
    }

    /// <summary>Lets a place rise further. Its stats stay.</summary>
    public async Task<(ErrorCode Error, S2CEquipmentEnhanceBreak? Reply)> RequestEquipmentEnhanceBreak(EquipmentType type, int pos)
    {
        var request = new C2SEquipmentEnhanceBreak { EquipmentType = (int)type, Pos = pos };
        var (error, reply, _) = await NetworkMgr.Inst.Request<S2CEquipmentEnhanceBreak>(request, quiet: true);
        if (error != ErrorCode.None || reply is null) return (error, reply);
        EquipmentEnhanceData.TypeEnhanceData[(int)type] = reply.EnhanceData;
        HandleCostEvent.Send(reply.CostDatas);
        return (error, reply);
    }
}
