namespace Halvost.Server;

/// <summary>Research, which goes on while the player is away.</summary>
sealed class ResearchFeature : Feature
{
    public override void Create(Player player)
    {
        player.Data.ReSearchData = new();
        player.Own.ResearchVideos = 0;
    }

    public override void NewDay(Player player, BegunDay day) => player.Own.ResearchVideos = 0;

    public override void Refresh(Player player)
    {
        var data = player.Data.ReSearchData;
        data.ReSearchIngStarTime = player.Mend(data.ReSearchIngStarTime);
        data.ReSearchVipCdTime = player.Mend(data.ReSearchVipCdTime, TableMgr.Tables.TbCommon.Data.ResearchVipSpeedCd);
    }

    public override string? Command(Call call, GmCmdType type, IReadOnlyList<string> words)
    {
        var player = call.Player;
        switch (type)
        {
            case GmCmdType.ReSearchReset:
                Create(player);
                return "nothing is researched";
            case GmCmdType.ReSearchComplete:
                if (player.Data.ReSearchData.ReSearchIngId == 0) return "no research runs";
                Complete(player);
                return "the research is complete";
            default: return null;
        }
    }

    internal static void Complete(Player player)
    {
        var data = player.Data.ReSearchData;
        data.ReSearchData_[data.ReSearchIngId] = LevelOf(data, data.ReSearchIngId) + 1;
        data.ReSearchIngId = data.ReSearchIngStarTime = 0;
        player.Did(TaskActionType.ReSearch);
    }

    internal static int LevelOf(ReSearchData data, int id) => data.ReSearchData_.TryGetValue(id, out var level) ? level : 0;

    internal static void RequireOpen(Player player) =>
        Call.Require(!Unlocking.IsLocked(SystemUnLockType.Research, player.Data.SystemUnlockData.UnlockedSystems), reason: "research is locked");

    /// <summary>Seconds that the running research still takes. Refuses when there is none.</summary>
    internal static long Left(Call call)
    {
        RequireOpen(call.Player);
        var data = call.Player.Data;
        Call.Require(data.ReSearchData.ReSearchIngId != 0, ErrorCode.ResearchNoIng);
        return ResearchTime.Left(data.ReSearchData, ShopLimits.HasVipCard(data.ShopData), call.Now);
    }
}

public sealed partial class Memory
{
    /// <summary>Videos for research today.</summary>
    public int ResearchVideos { get; set; }
}
