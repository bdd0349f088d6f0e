namespace Halvost.UI;

/// <summary>What a leader brings, for the windows that show one.</summary>
public sealed partial class LeaderSkillInfoComps
{
    const int AddsText = 432003;

    static readonly Color notYet = new(0.66f, 0.62f, 0.78f), inForce = new(1, 0.6f, 0);

    static DataMgr Store => DataMgr.Inst;
    static List<int> UnlockLevels => TableMgr.Tables.TbCommon.Data.LeaderEffectUnlockLevels;

    internal static string Adds(StatsType type, string value) => string.Format(CultureInfo.InvariantCulture,
        L10nHelper.Text(AddsText), L10nHelper.GetLanguage(TableMgr.Tables.TbStats.Get(type).Name), value);

    /// <summary>What an effect adds. All of them are shares.</summary>
    internal static string Share(StatsAdd effect) => BigIntegerFormatter.AAFormatPercent(effect.Value) + "%";

    /// <param name="showUnlock">As if everything were open already.</param>
    public void Refresh(int leaderId, bool showUnlock)
    {
        var (row, level, star) = (TableMgr.Tables.TbLeader.Get(leaderId), Store.GetLeaderLevel(leaderId), Store.GetLeaderStar(leaderId));
        HideTip();
        for (var i = 0; i < mSlimeEffectCompsEffList.Count; i++)
        {
            var (cell, index) = (mSlimeEffectCompsEffList[i], i);
            cell.Root.SetActive(i < row.Effects.Count);
            if (i >= row.Effects.Count) continue;
            var (stat, isActive) = (TableMgr.Tables.TbStats.Get(row.Effects[i].Type), showUnlock || level >= UnlockLevels[i]);
            SpriteLoadHelper.LoadSprite(cell.mImgIcon, stat.Icon);
            SpriteLoadHelper.LoadSprite(cell.mImgGrayIcon, stat.IconGrey);
            foreach (var node in (ReadOnlySpan<Node>)[cell.mImgIcon.Node, cell.mTransActiveBg, cell.mTmpValue.Node]) node.SetActive(isActive);
            foreach (var node in (ReadOnlySpan<Node>)[cell.mImgGrayIcon.Node, cell.mTmpLevel.Node]) node.SetActive(!isActive);
            cell.mTmpValue.Value = "+" + Share(row.Effects[i]);
            cell.mTmpLevel.Value = Amounts.Level(UnlockLevels[i]);
            cell.mBtnBg.onClick = () => OnClickEffectItem(leaderId, index, showUnlock);
        }
        SpriteLoadHelper.LoadSprite(mImgBreakStatsIcon, TableMgr.Tables.TbStats.Get(row.StarStats.Type).Icon);
        mTransBtnBreakBg.SetActive(star > 0);
        mTmpBreakNum.SetNumber(star);
        mBtnBreak.onClick = () => OnClickStar(leaderId);

        var (skill, opens) = (TableMgr.Tables.TbSkill.Get(row.Skill), TableMgr.Tables.TbCommon.Data.LeaderSkillUnlockLevel);
        SpriteLoadHelper.LoadSprite(mImgSkillIcon, skill.IconPath);
        mTmpSkillName.Value = L10nHelper.Text(skill.Name);
        mTmpSkillDesc.Value = skill.GetSkillDesc(level);
        mTmpSkillUnlockLevel.Value = Amounts.Level(opens);
        mTransUnlockTips.SetActive(level < opens || showUnlock);
    }

    public void HideTip()
    {
        mTransSkillTips.SetActive(false);
        foreach (var arrow in mTransTipsArrows) arrow.SetActive(false);
    }

    public void OnClickEffectItem(int leaderId, int index, bool showUnlock)
    {
        var effect = TableMgr.Tables.TbLeader.Get(leaderId).Effects[index];
        var isOpen = showUnlock || Store.GetLeaderLevel(leaderId) >= UnlockLevels[index];
        mTmpSkillTipslUnlockLevel.Value = Amounts.Level(UnlockLevels[index]);
        ShowTip(index, Adds(effect.Type, Share(effect)), isOpen, isStar: false);
    }

    public void OnClickStar(int leaderId)
    {
        var (bonus, star) = (TableMgr.Tables.TbLeader.Get(leaderId).StarStats, Store.GetLeaderStar(leaderId));
        var value = bonus.Value.GetValue(Math.Max(1, star));
        mTmpSkillTipslUnlockStar.Value = "1";
        ShowTip(mTransTipsArrows.Count - 1, Adds(bonus.Type, StatsValueFormatter.Format(new() { Type = bonus.Type, Value = value, IsRatio = bonus.IsRatio })), star >= 1, isStar: true);
    }

    /// <param name="place">Of the cell that it tells about; a second tap there hides it.</param>
    void ShowTip(int place, string text, bool isOpen, bool isStar)
    {
        var isShown = mTransTipsArrows[place].ActiveSelf;
        HideTip();
        if (isShown) return;
        mTransTipsArrows[place].SetActive(true);
        mTransSkillTipsUnlockTips.SetActive(!isOpen);
        mTransSkillTipsUnlockLevel.SetActive(!isStar);
        mTransSkillTipsUnlockStar.SetActive(isStar);
        (mTmpSkillTipsDesc.Value, mTmpSkillTipsDesc.Color) = (text, isOpen ? Color.White : notYet);
        mTmpTipsApplyAll.Color = isOpen ? inForce : Color.White;
        mTransSkillTips.SetActive(true);
    }
}
