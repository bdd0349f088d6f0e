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

    public int GetMineDepth() => MineService.Inst.Data.Row;

    public void InitMine() => Hear<RankingInfosUpdateEvent>(OnRankingInfos);

    void OnRankingInfos(RankingInfosUpdateEvent e)
    {
        if (e.IsInit) RankingScoreHandleEvent.Final(RankActivity.ProgressMineDepth, (ulong)GetMineDepth());
    }
}
