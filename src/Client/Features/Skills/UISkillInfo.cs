using System.Globalization;
using System.Numerics;
using Cfg;
using Cfg.Battle;
using Halvost.Rules;

namespace Halvost.UI;

/// <summary>All about one skill. User data: the skill, and whether it is only to be looked at.</summary>
[Window(Constants.UIMiddleTopOrder, fullScreen: true)]
public sealed class UISkillInfo : UIPopup<UISkillInfoComps>
{
    const int LevelText = 10001, TopText = 10002, RarityText = 90000, OwnedText = 420007, SecondsText = 420009, EquipText = 421001, RemoveText = 421003;

    /// <summary>With all tiers and the buttons.</summary>
    const float FullHeight = 1000, TierHeight = 61, ButtonsHeight = 100;

    static readonly Vector2 updBarSize = new(330, 36);

    CfgSkill cfg = null!;
    bool onlyShow;

    static DataMgr Store => DataMgr.Inst;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnLeft.onClick = () => Turn(-1);
        Comps.mBtnRight.onClick = () => Turn(1);
        Comps.mBtnSwitchSet.onClick = OnSwitch;
        Comps.mBtnEnhance.onClick = () => Enhance().Forget();
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        cfg = (CfgSkill)UserDatas[0]!;
        onlyShow = UserDatas is not [_, false, ..];
        Listen<SkillUnlockEvent>(_ => Draw());
        foreach (var button in (ReadOnlySpan<UIButtonSuper>)[Comps.mBtnLeft, Comps.mBtnRight, Comps.mBtnSwitchSet, Comps.mBtnEnhance]) button.Node.SetActive(!onlyShow);
        Draw();
    }

    static string Text(int id) => L10nHelper.GetLanguage(id) ?? "";

    void Draw()
    {
        var (isOwned, level) = (Store.IsSkillOwned(cfg.Id), Store.GetSkillLevel(cfg.Id));
        Comps.mImgLock.Node.SetActive(!isOwned);
        SpriteLoadHelper.LoadRarityBg(Comps.mImgRarityBg, cfg.Rarity);
        SpriteLoadHelper.LoadSprite(Comps.mImgIcon, cfg.IconPath);
        Comps.mTmpTitle.Value = Text(cfg.Name);
        Comps.mTmpRarityTips.Value = Text(RarityText + (int)cfg.Rarity);
        Comps.mTmpRarityTips.Color = Constants.RarityInks[(int)cfg.Rarity - 1];
        Comps.mTmpLevel.Value = $"{Text(LevelText)}.{level}";

        var (copies, need) = Store.GetSkillUpgradeInfo(cfg.Id);
        Comps.mTmpNum.Value = need > 0 ? $"{copies}/{need}" : Text(TopText);
        Comps.mRectUpdBar.SizeDelta = updBarSize with { X = need > 0 ? Math.Clamp((float)copies / need, 0, 1) * updBarSize.X : updBarSize.X };
        Comps.mRectUpdBar.SetActive(need <= 0 || copies > 0);

        Comps.mTmpDesc.Value = cfg.GetSkillDesc(level);
        Comps.mTmpEffect.Value = string.Format(CultureInfo.InvariantCulture, Text(OwnedText), BigIntegerFormatter.AAFormatPercent(Store.GeSkillAtkEnhance(cfg.Id)) + "%");
        Comps.mTmpCD.Value = cfg.CoolDown.ToString(CultureInfo.InvariantCulture) + Text(SecondsText);
        Comps.mTransGraySwtichSet.SetActive(!isOwned);
        Comps.mL10nSwitchSet.Id = Store.IsSkillUsing(cfg.Id) ? RemoveText : EquipText;
        Comps.mTransGrayEnhance.SetActive(!Store.CheckSkillCanUpgrade(cfg.Id));
        DrawStrategy();
    }

    void DrawStrategy()
    {
        var strategy = TableMgr.Tables.TbSkillStrategy.GetOrDefault(cfg.StrategyType);
        var count = Store.GetSkillsStrategy().GetValueOrDefault(cfg.StrategyType);
        Comps.mImgTag.Node.SetActive(strategy is not null);
        Comps.mTmpTagName.Value = strategy is null ? "" : Text(strategy.Name);
        Comps.mTransTagNum.SetActive(cfg.StrategyNum > 1);
        Comps.mTmpTagNum.Value = $"x{cfg.StrategyNum}";
        if (strategy is not null) SpriteLoadHelper.LoadSprite(Comps.mImgTag, strategy.IconPath);
        var tiers = Math.Min(strategy?.Effects.Count ?? 0, Comps.mStrategyEffCompsStrategyEffList.Count);
        Comps.mRectContent.Height = FullHeight - TierHeight * (Comps.mStrategyEffCompsStrategyEffList.Count - tiers) - (onlyShow ? ButtonsHeight : 0);
        for (var i = 0; i < Comps.mStrategyEffCompsStrategyEffList.Count; i++)
        {
            var line = Comps.mStrategyEffCompsStrategyEffList[i];
            line.Root.SetActive(i < strategy?.Effects.Count);
            if (strategy is null || i >= strategy.Effects.Count) continue;
            line.mTmpNum.Value = $"x{i + 1}";
            SpriteLoadHelper.LoadSprite(line.mImgIcon, strategy.IconPath);
            line.mTmpDesc.Value = SkillStrategyComps.TierText(i + 1, strategy.EffectDes, strategy.Effects, addFront: false);
            line.mTransActive.SetActive(i < count);
            line.mTmpDesc.Color = i < count ? Palette.Ink : Palette.Brown;
        }
        for (var i = 0; i < Comps.mOwnPropsCompsPropsList.Count; i++)
        {
            var member = Comps.mOwnPropsCompsPropsList[i];
            member.Root.SetActive(i < strategy?.Skills.Count);
            if (strategy is null || i >= strategy.Skills.Count) continue;
            var skill = TableMgr.Tables.TbSkill.Get(strategy.Skills[i]);
            SpriteLoadHelper.LoadRarityBg(member.mImgRarity, skill.Rarity);
            SpriteLoadHelper.LoadSprite(member.mImgIcon, skill.IconPath);
            member.mTransNotOwn.SetActive(!Store.IsSkillOwned(skill.Id));
            member.mTransNotOwnTips.SetActive(!Store.IsSkillOwned(skill.Id));
            member.mTransIsUsing.SetActive(Store.IsSkillUsing(skill.Id));
        }
    }

    void Turn(int by)
    {
        var skills = UISkills.Listed;
        if (skills.Count == 0) return;
        var at = skills.FindIndex(skill => skill.Id == cfg.Id);
        // One that is not listed lies before the first.
        cfg = skills[at < 0 && by < 0 ? ^1 : (at + by + skills.Count) % skills.Count];
        Draw();
    }

    void OnSwitch()
    {
        if (!Store.IsSkillOwned(cfg.Id)) return;
        Close();
        UISkillInfoEquipEvent.SendEventMessage(cfg.Id, -1);
    }

    async Task Enhance()
    {
        if (!Store.CheckSkillCanUpgrade(cfg.Id)) return;
        await Store.UpgradeSkillLevel(cfg.Id);
        Draw();
    }
}
