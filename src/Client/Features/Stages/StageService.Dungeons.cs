namespace Halvost.Game;

public sealed partial class StageService
{
    /// <summary>Has the server count a dungeon that was won, or sweep one.</summary>
    public async Task<Result<S2CSettleDungeon>> RequestSettleDungeon(StageType type, int id, bool isSweep)
    {
        var request = new C2SSettleDungeon { StageType = (int)type, StageId = id, IsSweep = isSweep };
        // A sweep takes nothing from the battle that goes on meanwhile.
        if (!isSweep) request.VerifyDatas.Add(BattleRecordMgr.Inst.StageVerifyDatas);
        var result = await Ask<S2CSettleDungeon>(request, reply => StageData = reply.StageData ?? new(), tells: true);
        if (!isSweep) BattleRecordMgr.Inst.ClearStageVerifyDatas();
        if (result.Ok) DataMgr.Inst.RefreshStageRedDots();
        return result;
    }
}
