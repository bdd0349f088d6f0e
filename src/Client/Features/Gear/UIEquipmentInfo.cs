namespace Halvost.UI;

public sealed partial class UIEquipmentInfoComps : IGearCardComps;

/// <summary>Tells what a magic weapon or armour is, wherever one is shown.</summary>
[Window(Constants.UIMiddleTopOrder, fullScreen: true)]
public sealed class UIEquipmentInfo : UIPopup<UIEquipmentInfoComps>
{
    public sealed record Args(IGear Piece) : WindowArgs<UIEquipmentInfo>;

    const int WeaponText = 5008003, ArmorText = 5008004;

    protected override void OnRefresh()
    {
        base.OnRefresh();
        var piece = Given<Args>()!.Piece;
        var isWeapon = piece is CfgWeapon;
        Comps.mTmpTitle.Value = L10nHelper.Text(isWeapon ? WeaponText : ArmorText);
        Comps.ShowGear(isWeapon ? DataMgr.Inst.Weapons : DataMgr.Inst.Armors, piece);
    }
}
