using Cfg;

namespace Halvost.Server;

/// <summary>Tasks: the main one, those of the day, and those of the first days.</summary>
sealed class AssignmentsFeature : Feature
{
    public override void Create(Player player)
    {
        var data = player.Data;
        data.AssignmentData = new() { CurId = TableMgr.Tables.TbAssignment.DataList.FirstOrDefault()?.Id ?? 0 };
        data.MoxiGrowUpData = new();
        data.Daily7Data = new();
        data.Diary7Data = new();
        data.ChapterGiftData = new();
    }
}
