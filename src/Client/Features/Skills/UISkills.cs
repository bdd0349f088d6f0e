using Cfg.Strategy;

namespace Halvost.UI;

public sealed partial class UISkillsComps : ILoadoutComps;

/// <summary>The player's skills: what the leader uses, and all there are.</summary>
[Window(Constants.UIBottomOrder, fullScreen: true)]
public sealed class UISkills : UILoadout<UISkillsComps>
{

    protected override Loadout Loadout => DataMgr.Inst.Skills;
    protected override IReadOnlyList<PropComps> Cells => Comps.mPropCompsskillList;
    protected override PropComps ReadyCell => Comps.mPropCompsReadySkill;
    protected override Text OwnedEffect => Comps.mTmpOwnedEffect;
    protected override Image SlotIcon(int slot) => Comps.mUsingSkillCompsSkillList[slot].mImgStrategyIcon;
    protected override RarityType FamilyFrame => RarityType.Legendary;
    protected override GuidePlace BestPlace => GuidePlace.BestSkill;
    protected override void OpenInfo(IMember member) => UniWindowHelper.OpenWindowAsync(new UISkillInfo.Args(member, false));
    protected override void OpenFamilies() => UniWindowHelper.OpenWindowAsync<UISkillStrategy>();

    /// <summary>The cell of the owned skill with the highest number, for who is to be shown one.</summary>
    public PropComps? GetBestSkillPropComps() => BestCell();

    protected override void OnRefresh()
    {
        Listen<SkillSiteCountUpdateEvent>(_ => RefreshSlots());
        Listen<SkillUpgradeEvent>(_ => RefreshAll());
        Listen<SkillUnlockEvent>(_ => RefreshAll());
        // The stats follow the levels.
        Listen<SkillStatsEnhanceUpdateEvent>(_ => RefreshOwnedEffect());
        Listen<UsingSkillChangeEvent>(e => OnSlotChanged(e.Index, e.SkillId));
        Listen<UISkillInfoEquipEvent>(e =>
        {
            if (e.SkillId != -1) Switch(e.SkillId);
            else if (e.Index != -1) Pick(e.Index);
        });
        this.BindRedDot(RedDotMgr.SlimeSkillUpgradeAll, Comps.mRedPointCompsItemRedPoint);
        if (Given<UISlimeTab.PageArgs>() is { IsFirst: true }) Comps.mDAnimPanel.Restart();
        base.OnRefresh();
    }

    protected override void DrawSlot(int slot, IMember? member, bool isLocked, bool isPicking)
    {
        var cell = Comps.mUsingSkillCompsSkillList[slot];
        cell.mOBtnLock.Node.SetActive(isLocked);
        cell.mTransBg.SetActive(member is null && !isLocked);
        cell.mTransAdd.SetActive(member is null && !isLocked);
        cell.mBtnRarity.Node.SetActive(member is not null);
        cell.mOBtnDown.Node.SetActive(member is not null && !isPicking);
        cell.mOBtnSelect.Node.SetActive(isPicking);
        cell.mOBtnLock.onClick = () => DataMgr.Inst.SendSkillUnlockTips(slot);
        cell.mOBtnSelect.onClick = () => Pick(slot);
        if (member is null) return;
        SpriteLoadHelper.LoadRarityBg(cell.mImgRarity, member.Rarity);
        SpriteLoadHelper.LoadSprite(cell.mImgIcon, member.IconPath);
        var family = Loadout.FamilyOf(member);
        cell.mImgStrategyIcon.Node.SetActive(family is not null);
        if (family is not null) SpriteLoadHelper.LoadSprite(cell.mImgStrategyIcon, family.IconPath);
        cell.mTmpLevel.Value = Amounts.Level(Loadout.LevelOf(member.Id));
        cell.mBtnRarity.onClick = () => OpenInfo(member);
        cell.mOBtnDown.onClick = () => TakeOut(member.Id);
    }
}
