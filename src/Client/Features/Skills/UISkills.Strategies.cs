using System.Numerics;
using Cfg;
using Cfg.Strategy;

namespace Halvost.UI;

// What the skills in use are together.
public sealed partial class UISkills
{
    static readonly Color notReached = new(0.62f, 0.57f, 0.75f);

    void RefreshStrategies()
    {
        var next = 0;
        foreach (var (type, count) in Store.GetSkillsStrategy())
        {
            if (next >= Comps.mSkillStrategyNumCompsActiveStrategyList.Count || TableMgr.Tables.TbSkillStrategy.GetOrDefault(type) is not { } strategy) continue;
            var cell = Comps.mSkillStrategyNumCompsActiveStrategyList[next++];
            cell.StrategyType = (int)type;
            cell.Root.SetActive(true);
            SpriteLoadHelper.LoadStrategyRarity(cell.mImgRarity, RarityType.Legendary);
            SpriteLoadHelper.LoadSprite(cell.mImgIcon, strategy.IconPath);
            cell.mTmpName.Value = L10nHelper.GetLanguage(strategy.Name) ?? "";
            cell.mTmpNum.Value = $"{count}/{strategy.Effects.Count}";
            cell.mBtnRarity.onClick = () => ShowStrategy(cell, strategy, count);
        }
        Comps.mTmpNoStrategy.Node.SetActive(next == 0);
        for (; next < Comps.mSkillStrategyNumCompsActiveStrategyList.Count; next++)
        {
            var cell = Comps.mSkillStrategyNumCompsActiveStrategyList[next];
            (cell.StrategyType, cell.mBtnRarity.onClick) = (0, null);
            cell.Root.SetActive(false);
        }
    }

    void ShowStrategy(SkillStrategyNumComps cell, CfgSkillStrategy strategy, int count)
    {
        Comps.mTransStrategyInfoPanel.SetActive(true);
        var tips = Comps.mTransStrategyInfoTips;
        tips.WorldPosition = cell.mImgIcon.Node.WorldPosition;
        // Only its point follows the cell: the bubble is nearly as wide as the screen.
        Comps.mRectBubble.AnchoredPosition = Comps.mRectBubble.AnchoredPosition with { X = -tips.AnchoredPosition.X };
        SpriteLoadHelper.LoadSprite(Comps.mImgStrategyInfoIcon, strategy.IconPath);
        Comps.mTmpStrategyInfoName.Value = L10nHelper.GetLanguage(strategy.Name) ?? "";
        for (var i = 0; i < Comps.mTmpStrategyInfoEffectList.Count; i++)
        {
            var line = Comps.mTmpStrategyInfoEffectList[i];
            line.Node.SetActive(i < strategy.Effects.Count);
            if (i >= strategy.Effects.Count) continue;
            line.Value = SkillStrategyComps.TierText(i + 1, strategy.EffectDes, strategy.Effects, addFront: true);
            line.Color = i < count ? Color.White : notReached;
        }
        for (var i = 0; i < Comps.mOwnPropsCompsStrategyInfoPropsList.Count; i++)
        {
            var member = Comps.mOwnPropsCompsStrategyInfoPropsList[i];
            member.Root.SetActive(i < strategy.Skills.Count);
            if (i >= strategy.Skills.Count) continue;
            var skill = TableMgr.Tables.TbSkill.Get(strategy.Skills[i]);
            SpriteLoadHelper.LoadRarityBg(member.mImgRarity, skill.Rarity);
            SpriteLoadHelper.LoadSprite(member.mImgIcon, skill.IconPath);
            member.mTransNotOwn.SetActive(!Store.IsSkillUsing(skill.Id));
            member.mTransNotOwnTips.SetActive(false);
        }
    }

    /// <summary>From the slot that has got the skill to the strategy that it adds to.</summary>
    void FlyStrategyIcon(int slot, int skillId)
    {
        var skill = TableMgr.Tables.TbSkill.Get(skillId);
        var target = Comps.mSkillStrategyNumCompsActiveStrategyList.FirstOrDefault(cell => cell.StrategyType == (int)skill.StrategyType && cell.Root.ActiveSelf);
        if (target is null || TableMgr.Tables.TbSkillStrategy.GetOrDefault(skill.StrategyType) is not { } strategy) return;
        var icon = Comps.mImgFloatStrategyIcon;
        Tween.Kill(icon.Node);
        SpriteLoadHelper.LoadSprite(icon, strategy.IconPath);
        icon.Node.SetActive(true);
        icon.Node.WorldPosition = Comps.mUsingSkillCompsSkillList[slot].mImgStrategyIcon.Node.WorldPosition;
        // The row has just been filled anew: its cells stand in their places after the next layout.
        Layout.Now(target.Root.Parent!);
        icon.Node.DoMove(target.mImgIcon.Node.WorldPosition, 1).OnComplete(() => icon.Node.SetActive(false));
    }
}

public sealed partial class SkillStrategyNumComps
{
    /// <summary>Of skills or of pets; 0 for none.</summary>
    public int StrategyType { get; set; }
}
