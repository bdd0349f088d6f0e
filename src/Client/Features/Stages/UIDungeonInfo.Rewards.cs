namespace Halvost.UI;

// What a visit brings, and by which rules it is fought.
public sealed partial class UIDungeonInfo
{
    const int WaveText = 5024007;
    const float RoomForChances = 13;

    void RefreshRewards()
    {
        var isFirst = !IsCleared && Dungeon.FirstRewards(Level) is not null;
        var rewards = Dungeon.Rewards(Type == StageType.Trait ? Best : Level, isFirst);
        Comps.mTmpRewardsTitle.Value = L10nHelper.Text(isFirst ? FirstWinText : RewardsText);
        for (var i = 0; i < Comps.mDungeonRewardCompsRewards.Count; i++)
        {
            var cell = Comps.mDungeonRewardCompsRewards[i];
            cell.Root.SetActive(i < rewards.Count);
            if (i >= rewards.Count) continue;
            var (reward, item) = (rewards[i], cell.mRewardPropCompsItem);
            item.SetProp(reward.DropsId, reward.Num);
            item.SetClick(() => UniWindowHelper.ShowResTips(reward.DropsId, item.Root.WorldPosition));
            cell.mTmpRatio.Value = Amounts.Chance(reward.Possibility);
        }
        Comps.mTransCells.AnchoredPosition = new(0, rewards.All(static reward => reward.Possibility >= 10_000) ? -RoomForChances : 0);
        StageEffectComps.Show(Comps.mStageEffectCompsTagsList, DataMgr.GetStageEffects(Type, Level), Explain);
    }

    void Explain(StageEffectComps tag, CfgDungeonEffect effect)
    {
        Comps.mTransEffectDesc.SetActive(true);
        Comps.mTransEffectDescTips.WorldPosition = tag.Root.WorldCenter;
        // Only the point follows a tag near the edge.
        var x = Comps.mTransEffectDescTips.AnchoredPosition.X;
        Comps.mRectBubble.AnchoredPosition = Comps.mRectBubble.AnchoredPosition with { X = Math.Clamp(x, -110, 110) - x };
        Comps.mTmpEffectName.Value = L10nHelper.Text(effect.Name);
        Comps.mTmpEffectDesc.Value = StageEffectComps.Describe(effect);
    }

    // ---- the dream ----

    void RefreshRecord()
    {
        Comps.mTmpTraitMaxStage.Value = L10nHelper.Text(WaveText, Math.Max(Best, 1));
        Comps.mTmpTraitMaxDamage.Value = L10nHelper.Text(TextId.BestDamage, BigIntegerFormatter.AAFormat(DataMgr.Inst.Data.MaxTraitDamage));
        Comps.mTmpTraitRankNum.Value = ProgressRankingService.Inst.GetRankInfo(RankActivity.TraitDamageRank)?.RankNum.ToString(CultureInfo.InvariantCulture) ?? L10nHelper.Text(TextId.Unranked);
    }
}
