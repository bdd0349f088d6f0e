namespace Cfg;

public enum GuideActionType
{
    Dialog = 1,
    MaskShow = 2,
    MaskClick = 3,
    MaskDrag = 4,
    BackToMainTab = 5,
    MaskDialogShow = 6,
    MaskDialogClick = 7,
    PushTask = 100,
    MaskClickBestWeapon = 101,
    MaskClickBestArmor = 102,
    MaskClickBestSkill = 103,
    MaskClickBestPet = 104,
    ResetSkillCd = 105,
    UIDungeonJump = 106,
}
