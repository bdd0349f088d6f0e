namespace Halvost.Game;

public sealed partial class DataMgr
{
    [Badge(PropsType.Pet)]
    void CheckPetBadge() => Show(RedDotMgr.PetUpgradeAll, IsOpen(SystemUnLockType.Pet) && HasPetCanUpgrade());
}
