using Cfg.Strategy;

namespace Halvost.UI;

/// <summary>The kit's <c>FamilyBubble</c>.</summary>
public interface IFamilyBubble
{
    Node mTransStrategyInfoPanel { get; }
    Button mOBtnCloseInfo { get; }
    Node mTransStrategyInfoTips { get; }
    Node mRectBubble { get; }
    Image mImgStrategyInfoIcon { get; }
    Text mTmpStrategyInfoName { get; }
    List<Text> mTmpStrategyInfoEffectList { get; }
    List<OwnPropsComps> mOwnPropsCompsStrategyInfoPropsList { get; }
}

static class FamilyBubble
{
    static readonly Color notReached = new(0.62f, 0.57f, 0.75f);

    /// <param name="sign">What the bubble points at.</param>
    /// <param name="points">Tiers that are reached.</param>
    /// <param name="isUsing">Whether the player in question has that member in use. Those that he has not are dark.</param>
    public static void ShowFamily(this IFamilyBubble bubble, Image sign, IFamily family, int points, Loadout kind, Func<int, bool> isUsing)
    {
        bubble.mOBtnCloseInfo.onClick = () => bubble.mTransStrategyInfoPanel.SetActive(false);
        bubble.mTransStrategyInfoPanel.SetActive(true);
        var tips = bubble.mTransStrategyInfoTips;
        tips.WorldPosition = sign.Node.WorldPosition;
        // Only its point follows the sign: the bubble is nearly as wide as the screen.
        bubble.mRectBubble.AnchoredPosition = bubble.mRectBubble.AnchoredPosition with { X = -tips.AnchoredPosition.X };
        SpriteLoadHelper.LoadSprite(bubble.mImgStrategyInfoIcon, family.IconPath);
        bubble.mTmpStrategyInfoName.Value = L10nHelper.GetLanguage(family.Name) ?? "";
        for (var i = 0; i < bubble.mTmpStrategyInfoEffectList.Count; i++)
        {
            var line = bubble.mTmpStrategyInfoEffectList[i];
            line.Node.SetActive(i < family.Effects.Count);
            if (i >= family.Effects.Count) continue;
            line.Value = SkillStrategyComps.TierText(i + 1, family, addFront: true);
            line.Color = i < points ? Color.White : notReached;
        }
        for (var i = 0; i < bubble.mOwnPropsCompsStrategyInfoPropsList.Count; i++)
        {
            var cell = bubble.mOwnPropsCompsStrategyInfoPropsList[i];
            cell.Root.SetActive(i < family.Members.Count);
            if (i >= family.Members.Count) continue;
            var member = kind.Member(family.Members[i]);
            SpriteLoadHelper.LoadRarityBg(cell.mImgRarity, member.Rarity);
            SpriteLoadHelper.LoadSprite(cell.mImgIcon, member.IconPath);
            cell.mTransNotOwn.SetActive(!isUsing(member.Id));
            cell.mTransNotOwnTips.SetActive(false);
        }
    }
}
