/*
 * Lights the upgrade-all dot when pets are unlocked and one can be upgraded.
 */
namespace Halvost.Game;

public sealed partial class DataMgr
{
    public void RefreshPetRedDot() => Badge(CheckPetBadge).Ask();

    [Badge(PropsType.Pet)]
    void CheckPetBadge() => Show(RedDotMgr.PetUpgradeAll, IsOpen(SystemUnLockType.Pet) && HasPetCanUpgrade());
}
