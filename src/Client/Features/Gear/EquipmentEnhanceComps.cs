using Cfg.Equipment;

namespace Halvost.UI;

public sealed partial class EquipmentEnhanceComps
{
    public EquipmentType Type { get; private set; }
    public int Pos { get; private set; }
    CfgEquipmentEnhance Row => TableMgr.Tables.TbEquipmentEnhance.Get(Type);

    public void SetUp(EquipmentType type, int pos)
    {
        (Type, Pos) = (type, pos);
        SpriteLoadHelper.LoadSprite(mImgIcon, Row.Icons[pos]);
        SpriteLoadHelper.LoadSprite(mImgNone, Row.Icons[pos] + "@gray");
        mTmpName.Value = L10nHelper.Text(Row.Names[pos]);
        mTmpStatsName.Value = L10nHelper.Text(TableMgr.Tables.TbStats.Get(Row.Stats[0][pos].Stats.Type).Name);
        mTmpUnlockTip.Value = L10nHelper.Text(TextId.NeedsPieceLevel, Row.UnlockLevels[pos]);
    }

    /// <param name="added">Levels that the server has not heard of yet.</param>
    public void Show(int added)
    {
        var isLocked = DataMgr.Inst.IsEquipmentEnhancePosLocked((int)Type, Pos);
        var level = DataMgr.Inst.GetEquipmentEnhancePosLevel((int)Type, Pos) + added;
        mTransLock.SetActive(isLocked);
        mTmpUnlockTip.Node.SetActive(isLocked);
        mImgNone.Node.SetActive(!isLocked && level == 0);
        mImgIcon.Node.SetActive(!isLocked && level > 0);
        mTmpLevel.Node.SetActive(!isLocked && level > 0);
        mTmpStatsValue.Node.SetActive(!isLocked);
        mTmpLevel.Value = Amounts.Level(level);
        // Before the first level only what that would give.
        var now = level > 0 ? Row.Stats[level - 1][Pos].Stats : null;
        var gain = level < Row.Stats.Count ? Row.Stats[level][Pos].Stats : null;
        if (gain is not null) gain = gain with { Value = gain.Value - (now?.Value ?? 0) };
        mTmpStatsValue.Value = (now is null ? "" : StatsValueFormatter.Format(now) + " ") + (gain is null ? "" : $"<color=#2f8a2b>+{StatsValueFormatter.Format(gain)}</color>");
    }
}
