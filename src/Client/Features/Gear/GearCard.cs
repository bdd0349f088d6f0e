namespace Halvost.UI;

/// <summary>The elements of the template GearCard.</summary>
public interface IGearCardComps
{
    Image mImgSelectPropQuaily { get; }
    Image mImgSelectPropIcon { get; }
    Node mTransNotOwned { get; }
    Text mTmpequipName { get; }
    Text mTmpquality { get; }
    Text mTmpLv { get; }
    Node mRectlvbar { get; }
    Text mTmpLvProgress { get; }
    Text mTmpEffectMagicTitle { get; }
    Text mTmpEffectMagicValue { get; }
    Text mTmpEffectMagicCoolTime { get; }
    List<Text> mTmpEquipedEffList { get; }
    Text mTmpeffectOwn { get; }
    Text mTmpeffectNext { get; }
}

static class GearCard
{
    const int BonusText = 420013;
    const float BarWidth = 426;

    /// <summary>Fills the card with a piece as the player has it; one that he has not is shown at level 1.</summary>
    public static void ShowGear(this IGearCardComps card, MagicGear kind, IGear piece)
    {
        var level = kind.LevelOf(piece.Id);
        SpriteLoadHelper.LoadRarityBg(card.mImgSelectPropQuaily, piece.Rarity);
        SpriteLoadHelper.LoadSprite(card.mImgSelectPropIcon, piece.IconPath);
        card.mTransNotOwned.SetActive(!kind.IsOwned(piece.Id));
        card.mTmpequipName.Value = L10nHelper.Text(piece.Name);
        card.mTmpquality.Value = piece.Rarity.GetLanguage();
        card.mTmpquality.Color = Constants.RarityInks[(int)piece.Rarity - 1];
        card.mTmpLv.Value = Amounts.Level(level);

        var (copies, need) = kind.NextLevel(piece.Id);
        card.mTmpLvProgress.Value = need > 0 ? $"{copies}/{need}" : L10nHelper.Text(TextId.TopLevel);
        card.mRectlvbar.SizeDelta = card.mRectlvbar.SizeDelta with { X = need > 0 ? Math.Clamp((float)copies / need, 0, 1) * BarWidth : BarWidth };
        card.mRectlvbar.SetActive(need <= 0 || copies > 0);

        var skill = TableMgr.Tables.TbSkill.Get(piece.SkillId);
        card.mTmpEffectMagicTitle.Value = L10nHelper.Text(skill.Name);
        card.mTmpEffectMagicValue.Value = skill.GetSkillDesc(level);
        card.mTmpEffectMagicCoolTime.Value = skill.CoolDown.ToString(CultureInfo.InvariantCulture) + L10nHelper.Text(TextId.Seconds);

        for (var i = 0; i < card.mTmpEquipedEffList.Count; i++)
        {
            var line = card.mTmpEquipedEffList[i];
            line.Node.SetActive(i < piece.EquippedEffects.Count);
            if (i < piece.EquippedEffects.Count) line.Value = Bonus(piece.EquippedEffects[i].Type, piece.EquippedEffects[i].Value.GetValue(level));
        }
        var owned = piece.OwnedEffect.GetValue(level);
        card.mTmpeffectOwn.Value = Bonus(kind.Stat, owned);
        card.mTmpeffectNext.Node.SetActive(need > 0);
        card.mTmpeffectNext.Value = $"+{BigIntegerFormatter.AAFormatPercent(piece.OwnedEffect.GetValue(level + 1) - owned)}%";
    }

    static string Bonus(StatsType stat, BigInteger value) =>
        $"{L10nHelper.Text(TableMgr.Tables.TbStats.Get(stat).Name)} {L10nHelper.Text(BonusText, $"+{BigIntegerFormatter.AAFormatPercent(value)}%")}";

}
