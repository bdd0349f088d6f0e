namespace Halvost.Game;

public sealed partial class DataMgr
{
    public void RefreshLeaderUpgradeRedDots() => Badge(CheckLeaderBadge).Ask();

    [Badge(PropsType.Leader, PropsType.LeaderSkin, PropsType.Crystal, PropsType.Teardrop)]
    void CheckLeaderBadge()
    {
        var (isOpen, common) = (IsOpen(SystemUnLockType.RoleSkill), TableMgr.Tables.TbCommon.Data);
        foreach (var item in TableMgr.Tables.TbProps.OfType(PropsType.Leader))
        {
            var (node, id) = (Node(RedDotMgr.LeaderChange, RedDotMgr.GetPropsRedDotName(item)), item.Index);
            var (canRise, atCap) = (isOpen && IsLeaderOwned(id), LearNeedBreak(id));
            Show(Node(node, node + "_Level"), canRise && !atCap && GetPropsNum(PropsType.Crystal) >= GetLeaderUpgradeCost(GetLeaderLevel(id)));
            Show(Node(node, node + "_Break"), canRise && atCap && GetLeaderStar(id) < common.LeaderMaxBreak && GetPropsNum(PropsType.Teardrop) >= LeaderGrowth.StarPrice(GetLeaderStar(id) + 1));
            Show(Node(node, node + "_New"), isOpen && NewLeaders.Contains(id));
        }
        foreach (var item in TableMgr.Tables.TbProps.OfType(PropsType.LeaderSkin))
            if (TableMgr.Tables.TbLeaderSkin.GetOrDefault(item.Index) is { } skin && TableMgr.Tables.TbProps.Get(PropsType.Leader, skin.LeaderId) is { } leader)
                Show(Node(RedDotMgr.GetPropsRedDotName(leader), RedDotMgr.GetPropsRedDotName(item)), isOpen && NewLeaderSkins.Contains(item.Index));
    }
}
