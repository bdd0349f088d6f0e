namespace Halvost.UI;

public sealed partial class UIEquipmentInfoComps : IGearCardComps;

/// <summary>Tells what a magic weapon or armour is, wherever one is shown. User data: its row.</summary>
[Window(Constants.UIMiddleTopOrder, fullScreen: true)]
public sealed class UIEquipmentInfo : UIPopup<UIEquipmentInfoComps>
{
    const int WeaponText = 5008003, ArmorText = 5008004;

    protected override void OnRefresh()
    {
        base.OnRefresh();
        if (UserData is not IGear piece) return;
        var isWeapon = piece is CfgWeapon;
        Comps.mTmpTitle.Value = L10nHelper.Text(isWeapon ? WeaponText : ArmorText);
        Comps.ShowGear(isWeapon ? DataMgr.Inst.Weapons : DataMgr.Inst.Armors, piece);
    }
}
