using System.Text;

namespace Halvost.UI;

// All stats, in the groups of their table, or what each of them means.
public sealed partial class SubTabPlayInfoComps
{
    readonly List<(SystemStatsCellsComps Block, List<CfgStats> Rows)> groups = [];
    TabGroup? views;

    void RefreshStats(S2CGetPlayerInfo record)
    {
        if (groups.Count == 0) MakeGroups();
        foreach (var (block, rows) in groups)
        {
            block.mTmpTitle.Value = L10nHelper.Text(rows[0].GroupName);
            for (var i = 0; i < block.mSystemStatCellCompsCeilList.Count; i++)
            {
                var cell = block.mSystemStatCellCompsCeilList[i];
                cell.Root.SetActive(i < rows.Count);
                if (i >= rows.Count) continue;
                cell.mTmpName.Value = L10nHelper.Text(rows[i].Name);
                var value = record.Stats.GetValueOrDefault((int)rows[i].StatsType);
                cell.mTmpValue.Value = StatsValueFormatter.Format(rows[i].StatsType, BigIntegerFormatter.ParseAAFormat2BInt(string.IsNullOrEmpty(value) ? "0" : value));
            }
        }
        views ??= new(mBtnStatsList, ShowView);
        views.Select(0);
    }

    void MakeGroups()
    {
        var words = new StringBuilder();
        foreach (var group in TableMgr.Tables.TbStats.DataList.Where(row => row.GroupName > 0).GroupBy(row => row.GroupName))
        {
            groups.Add((SystemStatsCellsComps.New(mVGroupStats.Node), [.. group]));
            foreach (var row in group)
                if (row.DescName > 0) words.Append(CultureInfo.InvariantCulture, $"<color=#8a5a1c>{L10nHelper.Text(row.DescName)}:</color> {L10nHelper.Text(row.Desc)}\n\n");
        }
        mTmpDesc.Value = words.ToString().TrimEnd();
    }

    void ShowView(int index)
    {
        mSRectStats.Node.SetActive(index == 0);
        mSRectDesc.Node.SetActive(index == 1);
        mSRectStats.VerticalPosition = mSRectDesc.VerticalPosition = 1;
    }
}
