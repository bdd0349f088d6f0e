namespace Halvost.Game;

public sealed partial class DataMgr
{
    public void RefreshSkillRedDot() => Badge(CheckSkillBadge).Ask();

    [Badge(PropsType.Skill)]
    void CheckSkillBadge() => Show(RedDotMgr.SlimeSkillUpgradeAll, IsOpen(SystemUnLockType.Skill) && HasSkillCanUpgrade());
}
