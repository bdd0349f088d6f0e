namespace Halvost.UI;

public sealed partial class UIEquipmentComps : IGearCardComps;

/// <summary>The player's magic weapons, or his magic armours.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIEquipment : UIPopup<UIEquipmentComps>, IGuideTargets
{
    public sealed record Args(PropsType Kind) : WindowArgs<UIEquipment>;

    const int WeaponsText = 420001, ArmorsText = 420002, TotalText = 420014, EquipText = 5000014, InUseText = 5000016;

    List<IGear> pieces = [];
    int selected;

    bool IsWeapon => Given<Args>()!.Kind == PropsType.Weapon;
    MagicGear Kind => IsWeapon ? DataMgr.Inst.Weapons : DataMgr.Inst.Armors;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnUse.onClick = () => Use().Forget();
        Comps.mBtnAddLv.onClick = () => Upgrade().Forget();
        Comps.mBtnAllAddLv.onClick = () => UpgradeAll().Forget();
        Comps.mBtnShopUnLock.onClick = () =>
        {
            Close();
            OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Shop, UIShop.SummonPage);
        };
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Comps.mTmpTitle.Value = L10nHelper.Text(IsWeapon ? WeaponsText : ArmorsText);
        this.BindRedDot(IsWeapon ? RedDotMgr.SlimeWeaponEnhance : RedDotMgr.SlimeArmorEnhance, Comps.mRedPointCompsAllAddLvRedPoint);
        // Follows every change of levels, copies and the piece in use.
        Listen<EuipStatsValueChange>(_ => Draw());
        Listen<ShopItemBuySuccessEvent>(_ => SelectUsed());
        pieces = Kind.Listed;
        SelectUsed();
    }

    void SelectUsed()
    {
        selected = pieces.Exists(piece => piece.Id == Kind.UsingId) ? Kind.UsingId : pieces[0].Id;
        Draw();
    }

    void Select(int id)
    {
        selected = id;
        Draw();
    }

    void Draw()
    {
        for (var i = 0; i < Comps.mPropCompsEquipList.Count; i++)
        {
            var cell = Comps.mPropCompsEquipList[i];
            cell.Root.SetActive(i < pieces.Count);
            if (i >= pieces.Count) continue;
            var piece = pieces[i];
            cell.InitIcon(piece.IconPath);
            cell.InitData(Kind.Type, Kind.IsOwned(piece.Id), piece.Id == Kind.UsingId, piece.Rarity, Kind.LevelOf(piece.Id), Kind.CopiesOf(piece.Id));
            cell.SetSelect(piece.Id == selected);
            cell.mBtnEquip.onClick = () => Select(piece.Id);
        }
        Comps.ShowGear(Kind, Kind.Member(selected));
        var isUsed = selected == Kind.UsingId;
        Comps.mL10nUse.Id = isUsed ? InUseText : EquipText;
        Comps.mTransBtnUseGray.SetActive(isUsed || !Kind.IsOwned(selected));
        Comps.mTransBtnAddLvGray.SetActive(!CanUpgrade);
        Comps.mTransBtnAllAddLvGray.SetActive(!Kind.CanUpgradeAny);
        Comps.mTmpeffectTotal.Value = L10nHelper.Text(TotalText, L10nHelper.GetLanguage(TableMgr.Tables.TbStats.Get(Kind.Stat).Name),
            BigIntegerFormatter.AAFormatPercent(IsWeapon ? DataMgr.Inst.GetOwnedWeaponTotalStats() : DataMgr.Inst.GetOwnedArmorTotalStats()) + "%");
    }

    bool CanUpgrade => Kind.IsOwned(selected) && Kind.CanUpgrade(selected);

    async Task Use()
    {
        if (!Kind.IsOwned(selected) || selected == Kind.UsingId) return;
        SounndPlayEvent.SendEventMessage(SoundType.CommonEquip, 256, false);
        await Kind.Use(selected);
    }

    async Task Upgrade()
    {
        if (!CanUpgrade) return;
        SounndPlayEvent.SendEventMessage(SoundType.CommonEnhance, 256, false);
        await Kind.Upgrade(selected);
    }

    async Task UpgradeAll()
    {
        if (!Kind.CanUpgradeAny) return;
        SounndPlayEvent.SendEventMessage(SoundType.CommonEnhanceAll, 256, false);
        var risen = await Kind.UpgradeAll();
        if (risen.Count > 0) _ = UniWindowHelper.OpenWindowAsync(new UIPropUpGradle.Args(Kind.Type, risen));
    }

    /// <summary>The cell of the best piece; null when he has none, or when the other kind is shown.</summary>
    public PropComps? GetMaxEquipment(bool isWeapon) =>
        isWeapon == IsWeapon && Kind.FindBest() is >= 0 and var at ? Comps.mPropCompsEquipList[at] : null;

    public Node? FindTarget(GuidePlace place) => place switch
    {
        GuidePlace.BestWeapon => GetMaxEquipment(true)?.mBtnEquip.Node,
        GuidePlace.BestArmor => GetMaxEquipment(false)?.mBtnEquip.Node,
        _ => null,
    };
}
