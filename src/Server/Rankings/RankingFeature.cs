namespace Halvost.Server;

/// <summary>Rankings and the arena. A guild's record is absent until the player joins one.</summary>
sealed class RankingFeature : Feature
{
    public override void Create(Player player)
    {
        player.Data.RankingData = new();
        player.Data.LeagueBaseData = new();
    }

    public override void NewDay(Player player, BegunDay day)
    {
        player.Data.RankingData.RankPowerDailyReward = false;
        player.Data.LeagueBaseData.RankPkFreeCnt = 0;
    }
}
