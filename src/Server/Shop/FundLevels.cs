namespace Halvost.Server;

/// <summary>
/// How far a player is in what each growth fund follows, worked out from his records. Whoever builds such a thing adds its
/// line here; the game hears of a new level by itself, with whatever request has raised it.
/// </summary>
static class FundLevels
{
    public static int Of(Player player, FundType fund)
    {
        var data = player.Data;
        return fund switch
        {
            FundType.FundEquipmentEnhance => data.EquipmentEnhanceData.TypeEnhanceData.Values.Sum(static places => places.Levels.Sum()),
            FundType.FundDungeonGem => Passed(StageType.Gem),
            FundType.FundDungeonGold => Passed(StageType.Coin),
            FundType.FundDungeonCrystal => Passed(StageType.Relic),
            FundType.FundDungeonLeaderLevel => data.RoleData.RolesDetail.Values.Sum(static role => role.Level),
            FundType.FundDragonFight => player.Own.Dragon.Best,
            FundType.FundDungeonArena => player.Own.Arena.Wins,
            FundType.FundDungeonMine => data.TileMapData.Row - 1,
            FundType.FundDungeonResearch => data.ReSearchData.ReSearchData_.Values.Sum(),
            FundType.FundDungeonGreenHouse when player.IsOpen(SystemUnLockType.FlowerRoom) => OwnFarm.House(player).Level,
            FundType.FundDungeonGreenHouse => 0,
        };

        int Passed(StageType type) => data.StageData.MaxPassedStageIds.GetValueOrDefault((int)type);
    }
}
