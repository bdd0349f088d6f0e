namespace Halvost.Game;

public sealed partial class DataMgr
{
    /// <summary>A ticket is a duel that waits.</summary>
    [Badge(PropsType.RandomRoll, PropsType.AssignRoll)]
    void CheckArenaBadges()
    {
        var isOpen = IsOpen(SystemUnLockType.BattleArena);
        Show(RedDotMgr.ArenaRandPk, isOpen && GetPropsNum(PropsType.RandomRoll).Sign > 0);
        Show(RedDotMgr.ArenaPk, isOpen && GetPropsNum(PropsType.AssignRoll).Sign > 0);
    }
}
