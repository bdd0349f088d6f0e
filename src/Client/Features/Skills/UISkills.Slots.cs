using Cfg;
using Cfg.Battle;

namespace Halvost.UI;

// The slots, and the pick of one for a skill that finds all of them taken.
public sealed partial class UISkills
{
    CfgSkill? readyUpSkill;

    void RefreshSlots()
    {
        var (slots, unlocked) = (Store.Data.SkillData.UsingSkillIds, Store.Data.SkillData.UnlockedSkillSiteCount);
        for (var i = 0; i < Comps.mUsingSkillCompsSkillList.Count; i++)
        {
            var (cell, slot) = (Comps.mUsingSkillCompsSkillList[i], i);
            cell.Root.SetActive(i < slots.Count);
            if (i >= slots.Count) continue;
            var isLocked = i >= unlocked;
            var skill = isLocked ? null : TableMgr.Tables.TbSkill.GetOrDefault(slots[i]);
            cell.mOBtnLock.Node.SetActive(isLocked);
            cell.mTransBg.SetActive(skill is null && !isLocked);
            cell.mTransAdd.SetActive(skill is null && !isLocked);
            cell.mBtnRarity.Node.SetActive(skill is not null);
            cell.mOBtnDown.Node.SetActive(skill is not null && readyUpSkill is null);
            cell.mOBtnSelect.Node.SetActive(skill is not null && readyUpSkill is not null);
            cell.mOBtnLock.onClick = () => Store.SendSkillUnlockTips(slot);
            cell.mOBtnSelect.onClick = () => UISkillInfoEquipEvent.SendEventMessage(-1, slot);
            if (skill is null) continue;
            SpriteLoadHelper.LoadRarityBg(cell.mImgRarity, skill.Rarity);
            SpriteLoadHelper.LoadSprite(cell.mImgIcon, skill.IconPath);
            var strategy = TableMgr.Tables.TbSkillStrategy.GetOrDefault(skill.StrategyType);
            cell.mImgStrategyIcon.Node.SetActive(strategy is not null);
            if (strategy is not null) SpriteLoadHelper.LoadSprite(cell.mImgStrategyIcon, strategy.IconPath);
            cell.mTmpLevel.Value = $"{L10nHelper.GetLanguage(LevelText)}{Store.GetSkillLevel(skill.Id)}";
            cell.mBtnRarity.onClick = () => OpenInfo(skill);
            cell.mOBtnDown.onClick = () => UISkillInfoEquipEvent.SendEventMessage(skill.Id, -1);
        }
    }

    void OnEquip(UISkillInfoEquipEvent e)
    {
        if (e.SkillId != -1)
        {
            if (e.Index == -1) OnSwitchSkill(Store.IsSkillUsing(e.SkillId), e.SkillId);
            return;
        }
        if (e.Index == -1 || readyUpSkill is not { } skill) return;
        CancelPick();
        Store.SetUsingSkill(e.Index, skill.Id);
    }

    void OnSwitchSkill(bool isDown, int skillId)
    {
        var slots = Store.Data.SkillData.UsingSkillIds;
        if (isDown)
        {
            var used = slots.IndexOf(skillId);
            if (used >= 0) Store.SetUsingSkill(used, 0);
            return;
        }
        if (!Store.IsSkillOwned(skillId) || Store.IsSkillUsing(skillId)) return;
        for (var i = 0; i < Math.Min(slots.Count, Store.Data.SkillData.UnlockedSkillSiteCount); i++)
        {
            if (slots[i] != 0) continue;
            Store.SetUsingSkill(i, skillId);
            return;
        }
        readyUpSkill = TableMgr.Tables.TbSkill.Get(skillId);
        Comps.mOBtnCancelUp.Node.SetActive(true);
        FillCell(Comps.mPropCompsReadySkill, readyUpSkill, isUsing: false);
        Comps.mPropCompsReadySkill.SwitchUpgradeArrow(false);
        RefreshSlots();
    }

    void CancelPick()
    {
        if (readyUpSkill is null) return;
        readyUpSkill = null;
        Comps.mOBtnCancelUp.Node.SetActive(false);
        RefreshSlots();
    }
}
