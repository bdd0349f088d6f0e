namespace Halvost.UI;

/// <summary>An effect or the skill that a level has opened.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UILeaderNewEff : UIWindow<UILeaderNewEffComps>
{
    public sealed record Args(int LeaderId, int Level) : WindowArgs<UILeaderNewEff>;

    const int EffectText = 5010030, SkillText = 5010033;

    protected override bool IsSeeThrough => true;

    protected override void OnCreate() => Comps.mBtnConfirm.Ends(Close);

    protected override void OnRefresh()
    {
        AtClose(UITips.HoldPower());
        var (leaderId, level) = Given<Args>()!;
        var (row, common) = (TableMgr.Tables.TbLeader.Get(leaderId), TableMgr.Tables.TbCommon.Data);
        SounndPlayEvent.SendEventMessage(SoundType.CommonRewardAppear);
        SpriteLoadHelper.LoadSprite(Comps.mImgRole, row.IconPath);
        Comps.mTmpLevelName.Value = $"{Amounts.Level(level)}  {L10nHelper.GetLanguage(row.Name)}";
        // Where both open at once, the skill is the greater news.
        var isSkill = level == common.LeaderSkillUnlockLevel;
        Comps.mTmpConfirmTitle.Value = L10nHelper.Text(isSkill ? SkillText : EffectText);
        if (isSkill) Show(TableMgr.Tables.TbSkill.Get(row.Skill));
        else Show(row.Effects[Math.Max(0, common.LeaderEffectUnlockLevels.FindLastIndex(unlock => unlock <= level))]);
    }

    void Show(CfgSkill skill)
    {
        SpriteLoadHelper.LoadSprite(Comps.mImgConfirm, skill.IconPath);
        Comps.mTmpConfirmNumber.Value = L10nHelper.Text(skill.Name);
        Comps.mTmpDesc.Value = skill.GetSkillDesc(1);
    }

    void Show(StatsAdd effect)
    {
        SpriteLoadHelper.LoadSprite(Comps.mImgConfirm, TableMgr.Tables.TbStats.Get(effect.Type).Icon);
        Comps.mTmpConfirmNumber.Value = LeaderSkillInfoComps.Adds(effect.Type, LeaderSkillInfoComps.Share(effect));
        Comps.mTmpDesc.Value = "";
    }
}
