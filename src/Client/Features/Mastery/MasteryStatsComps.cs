using Cfg.Mastery;

namespace Halvost.UI;

/// <summary>A node of a mastery tree.</summary>
public sealed partial class MasteryStatsComps
{
    /// <summary>Up to here the cell tells how far it is.</summary>
    const int Countable = 100;

    /// <summary>Down to the row in front.</summary>
    const float LineReach = -150;

    /// <summary>Lines pass behind names, which are white.</summary>
    static readonly Color lit = new(0.54f, 0.45f, 0.86f), dark = new(0.1f, 0.1f, 0.1f), closed = new(0.5f, 0.46f, 0.62f);

    public CfgMastery CfgMastery { get; private set; } = null!;

    static DataMgr Store => DataMgr.Inst;

    public void Init(CfgMastery row)
    {
        CfgMastery = row;
        var stat = TableMgr.Tables.TbStats.Get(row.StatsValue.Type);
        SpriteLoadHelper.LoadSprite(mImgIcon, stat.Icon);
        mTmpName.Value = L10nHelper.Text(stat.Name);
        RefreshLevel(0);
        SetSelecting(false);
        mBtnBg.onClick = () => UIMasterySelectEvent.SendEventMessage(CfgMastery);
    }

    /// <param name="extraLevel">Piled up and not confirmed yet.</param>
    public void RefreshLevel(int extraLevel)
    {
        var (level, most) = (Store.GetMasteryLevel(CfgMastery.Id) + extraLevel, CfgMastery.MaxLevel);
        mTmpLevel.Value = most > Countable ? $"{level}" : $"{level}/{most}";
        mImgNoLimit.Node.SetActive(most > Countable);
        mImgBgGray.Node.SetActive(level == 0);
        mTransBgMax.SetActive(level == most);
        var isClosed = level == 0 && (!Store.IsMasteryUnlocked(CfgMastery.Id) || Store.IsMasteryRowEnhanced(CfgMastery.Id));
        mImgBgGray.Color = mImgIcon.Color = isClosed ? closed : Color.White;
    }

    public void RefreshLines(bool enable)
    {
        for (var i = 0; i < mLineRLineList.Count; i++)
        {
            var isShown = enable && i < CfgMastery.FrontIds.Count;
            mLineRLineList[i].Node.SetActive(isShown);
            if (!isShown) continue;
            var front = TableMgr.Tables.TbMastery.Get(CfgMastery.FrontIds[i]);
            mLineRLineList[i].Set(default, new(front.GetPosX() - CfgMastery.GetPosX(), LineReach));
            mLineRLineList[i].Color = Store.IsMasteryMaxLevel(front.Id) ? lit : dark;
        }
    }

    public void SetSelecting(bool isSelecting) => mTransSelecting.SetActive(isSelecting);
}
