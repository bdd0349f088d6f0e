namespace Halvost.Game;

public sealed partial class DataMgr
{
    [Badge(PropsType.Skill)]
    void CheckSkillBadge() => Show(RedDotMgr.SlimeSkillUpgradeAll, IsOpen(SystemUnLockType.Skill) && HasSkillCanUpgrade());
}
