namespace Halvost.Game;

public sealed partial class DataMgr
{
    /// <summary>Free builds are left today; applicants wait for an answer. The server names them only to those who may give it.</summary>
    [Badge]
    void CheckGuildBadge()
    {
        var (data, common) = (IsOpen(SystemUnLockType.Union) ? GuildService.Inst.Data : null, TableMgr.Tables.TbCommon.Data);
        Show(RedDotMgr.GuildBuild, data?.GuildBuildData is { } builds && builds.FreeBuildCnt < common.GuildFreeBuildNum);
        Show(RedDotMgr.GuildReview, data?.ReviewList.Count > 0);
    }

    public void RefGuildRedPoint() => Badge(CheckGuildBadge).Ask();

    [Stats<GuildStatsUpdateEvent>(StatsSystem.Guild)]
    void FillGuildStats(StatsEffects sum) => StatsSources.Guild(sum, GuildService.Inst.Data?.GuildInfoData.Exp);
}
