using Cfg.Strategy;

namespace Halvost.UI;

/// <summary>The kit's <c>FamilyBubble</c>.</summary>
public interface IFamilyBubble
{
    Node mTransStrategyInfoPanel { get; }
    Button mOBtnCloseInfo { get; }
    Node mTransStrategyInfoTips { get; }
    Node mRectBubble { get; }
    Node mTransBubbleTail { get; }
    Image mImgStrategyInfoIcon { get; }
    Text mTmpStrategyInfoName { get; }
    List<Text> mTmpStrategyInfoEffectList { get; }
    List<OwnPropsComps> mOwnPropsCompsStrategyInfoPropsList { get; }
}

/// <summary>The kit's <c>FamilyPanel</c>, with the bubble that explains its signs.</summary>
public interface IFamilyPanel : IFamilyBubble
{
    Text mTmpNoStrategy { get; }
    HorizontalLayout mHGroupSkills { get; }
    HorizontalLayout mHGroupPets { get; }
    List<SkillStrategyNumComps> mSkillStrategyNumCompsSkillStrategyList { get; }
    List<SkillStrategyNumComps> mSkillStrategyNumCompsPetStrategyList { get; }
}

static class FamilyBubble
{
    /// <summary>From the sign to the edge of the bubble, and to its point.</summary>
    const float Reach = 69, TailReach = 60;

    static readonly Color notReached = new(0.62f, 0.57f, 0.75f);

    /// <summary>The families of the player's skills and pets in use; a tap on one explains it.</summary>
    public static void ShowUsedFamilies(this IFamilyPanel panel)
    {
        panel.mTransStrategyInfoPanel.SetActive(false);
        var skills = Fill(panel.mSkillStrategyNumCompsSkillStrategyList, DataMgr.Inst.Skills, RarityType.Legendary);
        var pets = Fill(panel.mSkillStrategyNumCompsPetStrategyList, DataMgr.Inst.Pets, RarityType.Uncommon);
        panel.mHGroupSkills.Node.SetActive(skills > 0);
        panel.mHGroupPets.Node.SetActive(pets > 0);
        panel.mTmpNoStrategy.Node.SetActive(skills + pets == 0);

        int Fill(List<SkillStrategyNumComps> cells, Loadout kind, RarityType frame)
        {
            var next = 0;
            foreach (var (family, points) in kind.UsedFamilies.Take(cells.Count))
            {
                var cell = cells[next++];
                cell.Show(family, points, frame);
                cell.mBtnRarity.onClick = () => panel.ShowFamily(cell.mImgIcon, family, points, kind, kind.IsUsing);
            }
            for (var i = next; i < cells.Count; i++) cells[i].Root.SetActive(false);
            return next;
        }
    }

    /// <param name="sign">What the bubble points at.</param>
    /// <param name="points">Tiers that are reached.</param>
    /// <param name="isUsing">Whether the player in question has that member in use. Those that he has not are dark.</param>
    public static void ShowFamily(this IFamilyBubble bubble, Image sign, IFamily family, int points, Loadout kind, Func<int, bool> isUsing)
    {
        bubble.mOBtnCloseInfo.onClick = () => bubble.mTransStrategyInfoPanel.SetActive(false);
        bubble.mTransStrategyInfoPanel.SetActive(true);
        SpriteLoadHelper.LoadSprite(bubble.mImgStrategyInfoIcon, family.IconPath);
        bubble.mTmpStrategyInfoName.Value = L10nHelper.Text(family.Name);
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
            cell.Show(kind.Type, member);
            cell.mTransNotOwn.SetActive(!isUsing(member.Id));
            cell.mTransNotOwnTips.SetActive(false);
        }
        Place(bubble, sign.Node);
    }

    /// <summary>Grey for who owns nothing of what it would put on, or uses it all.</summary>
    public static void ShowApply(this UIButtonSuper button, string sprite, bool isAny)
    {
        button.interactable = isAny;
        SpriteLoadHelper.LoadSprite(button.Node.Get<Image>()!, isAny ? sprite : "kit/button-gray");
    }

    /// <summary>Below the sign, or above it where there is no room below.</summary>
    static void Place(IFamilyBubble bubble, Node sign)
    {
        var (tips, panel) = (bubble.mTransStrategyInfoTips, bubble.mTransStrategyInfoPanel);
        tips.WorldPosition = sign.WorldPosition;
        var height = Layout.Now(bubble.mRectBubble[0]).Y;
        var isBelow = tips.AnchoredPosition.Y - Reach - height > panel.Rect.Min.Y - panel.Rect.Center.Y;
        // Only its point follows the sign: the bubble is nearly as wide as the screen.
        bubble.mRectBubble.AnchoredPosition = new(-tips.AnchoredPosition.X, isBelow ? -Reach - 5 : Reach + height - 5);
        bubble.mTransBubbleTail.AnchoredPosition = new(0, isBelow ? -TailReach : TailReach);
        bubble.mTransBubbleTail.LocalScale = new(1, isBelow ? 1 : -1);
    }
}

public sealed partial class SkillStrategyNumComps
{
    /// <summary>The family of skills or pets; 0 for none.</summary>
    public int StrategyType { get; set; }

    public void Show(IFamily family, int points, RarityType frame)
    {
        StrategyType = family.Id;
        Root.SetActive(true);
        SpriteLoadHelper.LoadStrategyRarity(mImgRarity, frame);
        SpriteLoadHelper.LoadSprite(mImgIcon, family.IconPath);
        mTmpName.Value = L10nHelper.Text(family.Name);
        mTmpNum.Value = $"{points}/{family.Effects.Count}";
    }
}
