using Cfg;
using Halvost.Rules;

namespace Halvost.Game;

public sealed partial class DataMgr
{
    /// <summary>Pickaxes don't recover beyond that.</summary>
    public int GetMineMaxPickax() => (int)GetFinalStatsValue(StatsType.PickaxeMax);

    /// <summary>Seconds until a pickaxe has recovered.</summary>
    public int GetMinePickaxRecoverTime() => MineBonus.PickaxeTime(TableMgr.Tables.TbCommon.Data.MinePickaxRecTime, GetFinalStatsValue(StatsType.PickaxeBonus));

    public int GetMineAdditionOreCube(int oreCube) => MineBonus.Ore(oreCube, GetFinalStatsValue(StatsType.OreCubeBonus));

    /// <summary>Rows that lie above the board.</summary>
    public int GetMineDepth() => Math.Max(0, MineService.Inst.Data.Row - 1);

    /// <summary>Fetches the pickaxes that have come back. Seconds until the next one; 0 while none is missing, or nobody knows.</summary>
    public async Task<int> CheckMineRecoveryCountDownTime()
    {
        if (GetPropsNum(PropsType.Pickaxe) > GetMineMaxPickax()) return 0;
        var result = await MineService.Inst.RequestTileMapRestorePickaxe();
        var start = MineService.Inst.Data.RecoveryTime;
        return result.Ok && start > 0 ? (int)Math.Max(0, start + GetMinePickaxRecoverTime() - TimeHelper.GetTimeStamp()) : 0;
    }

    public void InitMine() => Hear<RankingInfosUpdateEvent>(OnRankingInfos);

    void OnRankingInfos(RankingInfosUpdateEvent e)
    {
        if (e.IsInit) RankingScoreHandleEvent.Final(RankActivity.ProgressMineDepth, (ulong)GetMineDepth());
    }
}
