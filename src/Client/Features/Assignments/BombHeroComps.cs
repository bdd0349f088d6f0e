namespace Halvost.UI;

public sealed partial class BombHeroComps
{
    /// <summary>The hero whom a set of timed tasks frees.</summary>
    internal static CfgLeader LeaderOf(CfgAssignmentBoom set) => TableMgr.Tables.TbLeader.Get(TableMgr.Tables.TbProps.Get(set.PropId).Index);

    public void Show(CfgAssignmentBoom set) => TableMgr.Tables.TbUnitStyle.Get(LeaderOf(set).UnitStyleId).SetSpine(mSpineLeader);
}
