using Cfg;
using Cfg.Strategy;

namespace Halvost.UI;

/// <summary>The card of a strategy. A tap unfolds it.</summary>
public sealed partial class SkillStrategyComps
{
    const float CollapsedHeight = 110;

    public CfgSkillStrategy? CfgSkillStrategy { get; private set; }

    static DataMgr Store => DataMgr.Inst;
    LayoutElement RootLayoutElement => Root.Get<LayoutElement>()!;

    /// <summary>What a tier gives: its own text, or its stats in words.</summary>
    internal static string TierText(int tier, IReadOnlyList<int> texts, IReadOnlyList<List<StatsAdd>> effects, bool addFront) =>
        tier <= texts.Count && texts[tier - 1] != 0
            ? (addFront ? $"({tier})" : "") + L10nHelper.GetLanguage(texts[tier - 1])
            : Store.GetSkillStrategyEffectDesc(tier, effects[tier - 1], addFront);

    public void Init(CfgSkillStrategy row)
    {
        CfgSkillStrategy = row;
        var (owned, all) = Store.GetSkillStrategyAllNum(row.Type);
        Fill(row.IconPath, row.Name, row.Des, owned, all, row.EffectDes, row.Effects);
        Members(row.Skills.Count, i => TableMgr.Tables.TbSkill.Get(row.Skills[i]) is var skill ? (skill.IconPath, skill.Rarity, Store.IsSkillOwned(skill.Id)) : default);
    }

    /// <summary>Folds the card and forgets what it showed.</summary>
    public void Reset()
    {
        if (CfgSkillStrategy is null) return;
        CfgSkillStrategy = null;
        Unfold(false);
    }

    void Fill(string icon, int name, int text, int owned, int all, IReadOnlyList<int> tierTexts, IReadOnlyList<List<StatsAdd>> tiers)
    {
        mOBtnBg.onClick = () => Unfold(!mVGroupDesc.Node.ActiveSelf);
        mBtnApply.onClick = OnApply;
        SpriteLoadHelper.LoadSprite(mImgIcon, icon);
        mTmpName.Value = L10nHelper.GetLanguage(name) ?? "";
        mTmpDesc.Value = L10nHelper.GetLanguage(text) ?? "";
        mTmpNum.Value = $"{owned}/{all}";
        for (var i = 0; i < mTmpEffDescList.Count; i++)
        {
            mTmpEffDescList[i].Node.SetActive(i < tiers.Count);
            if (i < tiers.Count) mTmpEffDescList[i].Value = TierText(i + 1, tierTexts, tiers, addFront: true);
        }
    }

    void Members(int count, Func<int, (string Icon, RarityType Rarity, bool IsOwned)> member)
    {
        for (var i = 0; i < mOwnPropsCompsSkillList.Count; i++)
        {
            var cell = mOwnPropsCompsSkillList[i];
            cell.Root.SetActive(i < count);
            if (i >= count) continue;
            var (icon, rarity, isOwned) = member(i);
            SpriteLoadHelper.LoadSprite(cell.mImgIcon, icon);
            SpriteLoadHelper.LoadRarityBg(cell.mImgRarity, rarity);
            cell.mTransNotOwn.SetActive(!isOwned);
        }
    }

    void Unfold(bool isOpen)
    {
        mVGroupDesc.Node.SetActive(isOpen);
        mTransDetailsArrow.LocalScale = new(1, isOpen ? -1 : 1);
        RootLayoutElement.PreferredHeight = isOpen ? Layout.Now(mVGroupDesc.Node).Y : CollapsedHeight;
    }

    void OnApply()
    {
        if (CfgSkillStrategy is { } skills) Store.ApplySkillStrategy(skills.Type);
        UniWindowHelper.CloseWindow<UISkillStrategy>();
    }
}
