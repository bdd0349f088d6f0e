using Cfg.Flower;

namespace Halvost.Server;

static class Sowing
{
    /// <summary>What comes of a seed.</summary>
    /// <param name="chance">Below 10000; decides which plant it becomes.</param>
    public static LandData Sow(int land, CfgSeed seed, int chance, bool isDouble, CfgGreenHouseLevel house, CfgGreenHouseVIP? club, PlayerInfo who, long time)
    {
        var kind = 0;
        while (kind < seed.SummonPossibilities.Count - 1 && (chance -= seed.SummonPossibilities[kind].Possibility) >= 0) kind++;
        var (plant, seconds) = (TableMgr.Tables.TbPlant.DataList.First(row => row.Rarity == seed.Plant[kind]), Plots.GrowTime(seed.GrowTime[kind], house, club));
        var sown = new LandData
        {
            LandId = land, LandState = LandState.Grow, PlantId = plant.Id, SeedId = seed.Id, GrowTotalTime = seconds, GrowEndTime = (int)time + seconds, IsDouble = isDouble,
        };
        Plots.Log(sown, who, LandOperate.Plant, time);
        return sown;
    }
}
