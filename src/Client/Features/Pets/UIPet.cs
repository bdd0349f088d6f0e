using Cfg.Pet;
using Cfg.Strategy;

namespace Halvost.UI;

public sealed partial class UIPetComps : ILoadoutComps;

/// <summary>The player's pets: those that fight beside the hero, and all there are.</summary>
[Window(Constants.UIBottomOrder, fullScreen: true)]
public sealed class UIPet : UILoadout<UIPetComps>
{
    protected override Loadout Loadout => DataMgr.Inst.Pets;
    protected override IReadOnlyList<PropComps> Cells => Comps.mPropCompsPetList;
    protected override PropComps ReadyCell => Comps.mPropCompsReadyPet;
    protected override Text OwnedEffect => Comps.mTmpEffectTips;
    protected override Image SlotIcon(int slot) => Comps.mUsingPetCompsPosList[slot].mImgStrategyIcon;
    protected override RarityType FamilyFrame => RarityType.Uncommon;
    protected override GuidePlace BestPlace => GuidePlace.BestPet;
    protected override void OpenInfo(IMember member) => UniWindowHelper.OpenWindowAsync(new UIPetInfo.Args(member, false));
    protected override void OpenFamilies() => UniWindowHelper.OpenWindowAsync<UIPetStrategy>();

    /// <summary>The cell of the owned pet with the highest number, for who is to be shown one.</summary>
    public PropComps? GetBestPetPropComps() => BestCell();

    protected override void OnRefresh()
    {
        Listen<PetSiteCountUpdateEvent>(_ => RefreshSlots());
        Listen<PetUpgrade>(_ => RefreshAll());
        Listen<PetUnlocked>(_ => RefreshAll());
        // The stats follow the levels.
        Listen<PetStatsUpdateEvent>(_ => RefreshOwnedEffect());
        Listen<UsingPetChangeEvent>(e => OnSlotChanged(e.Index, e.PetId));
        Listen<UIPetInfoEquipEvent>(e => Switch(e.PetId));
        this.BindRedDot(RedDotMgr.PetUpgradeAll, Comps.mRedPointCompsRedPoint);
        base.OnRefresh();
    }

    protected override void DrawSlot(int slot, IMember? member, bool isLocked, bool isPicking)
    {
        var cell = Comps.mUsingPetCompsPosList[slot];
        cell.mOBtnLock.Node.SetActive(isLocked);
        cell.mTransAdd.SetActive(member is null && !isLocked);
        cell.mSpinePet.Node.SetActive(member is not null);
        cell.mImgStrategyIcon.Node.SetActive(member is not null);
        cell.mTmpLevel.Node.SetActive(member is not null);
        cell.mTransLightCircle.SetActive(isPicking);
        cell.mOBtnSelect.Node.SetActive(isPicking);
        cell.mOBtnLock.onClick = () => DataMgr.Inst.SendPetUnlockTips(slot);
        cell.mOBtnSelect.onClick = () => Pick(slot);
        cell.mBtnBg.onClick = member is null ? null : () => OpenInfo(member);
        SpriteLoadHelper.LoadSprite(cell.mImgBg, $"kit/stand-{member?.Rarity.ToString().ToLowerInvariant() ?? "empty"}");
        if (member is null) return;
        TableMgr.Tables.TbUnitStyle.Get(((CfgPet)member).UnitStyleId).SetSpine(cell.mSpinePet);
        if (Loadout.FamilyOf(member) is { } family) SpriteLoadHelper.LoadSprite(cell.mImgStrategyIcon, family.IconPath);
        cell.mTmpLevel.Value = Amounts.Level(Loadout.LevelOf(member.Id));
    }
}
