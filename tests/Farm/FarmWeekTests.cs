using Google.Protobuf;
using Halvost.Tests.Net;

namespace Halvost.Tests.Farm;

public sealed class FarmWeekTests(ITestOutputHelper output) : IDisposable
{
    const int firstSeed = 10001, day = 24 * 3600;
    static readonly double[] visits = [8, 12.5, 18, 22.5];

    // Midnight at UTC+8, on a server that is a day old.
    readonly Online online = new(new() { Developer = true }, Field.Rows(), new DateTime(2026, 3, 3, 16, 0, 0, DateTimeKind.Utc));

    public void Dispose() => online.Dispose();

    T Get<T>(IMessage request) where T : class, IMessage
    {
        var result = online.Until(NetworkMgr.Inst.Request<T>(request));
        Assert.Equal(ErrorCode.None, result.Error);
        return result.Reply!;
    }

    /// <summary>Four visits of ten minutes a day: harvest, sow, water, rob. He never fights.</summary>
    [Fact]
    public void AWeekBringsThievesLossesAndARank()
    {
        online.Enter(23);
        var player = online.Player;
        online.World.Do(player, call =>
        {
            call.Player.Unlock(SystemUnLockType.FlowerRoom);
            call.Player.Pass(SystemUnLockType.FlowerRoom);
        });
        var clock = (StepClock)Platform.Clock;
        var (start, met, lost, got, robbed, watered, thefts) = (clock.UtcNow, new HashSet<int>(), 0.0, 0.0, 0, 0, 0);
        for (var today = 0; today < 7; today++)
            foreach (var hour in visits)
            {
                clock.Start += start.AddSeconds(today * day + hour * 3600) - clock.UtcNow;
                online.Step(3);
                online.Enter(23);
                var farm = player.Data.FarmData;
                online.World.Do(player, call => call.Player.Bag.Add(PropsType.Seed, 4, firstSeed));
                if (farm.LandData.Any(land => land.LandState == LandState.Stealing)) met.Add(today);
                for (var minute = 0; minute < 10; minute++)
                {
                    foreach (var land in farm.LandData.ToList())
                    {
                        if (land.LandState == LandState.Mature)
                        {
                            var all = TableMgr.Tables.TbPlant.Get(land.PlantId).FlowerDrops.Sum(drop => (int)drop.Num) * (land.IsDouble ? 2 : 1);
                            var taken = land.ThiefPlayerIds.Count * Plots.Loot(land.PlantId).Sum(loot => int.Parse(loot.Num, CultureInfo.InvariantCulture));
                            (lost, got, thefts) = (lost + taken, got + all, thefts + land.ThiefPlayerIds.Count);
                            Get<S2CHarvest>(new C2SHarvest { LandId = land.LandId });
                        }
                        if (farm.LandData[land.LandId - 1].LandState == LandState.Empty && player.Bag.Count(PropsType.Seed, firstSeed) > 0) Get<S2CPlant>(new C2SPlant { LandId = land.LandId, SeedId = firstSeed });
                    }
                    clock.Start += TimeSpan.FromMinutes(1);
                    online.Step(2);
                }
                foreach (var (thief, i) in farm.ThiefData.Select((thief, i) => (thief, i)).ToList())
                    if (thief.TargetId > 0 && thief.StealEndTime <= player.Now) Get<S2CSteal>(new C2SSteal { ThiefId = i + 1 });
                var list = Get<S2CRefreshVisit>(new C2SRefreshVisit { CostProp = 10 }).NeighBorData;
                Assert.Equal(5, list.Count);
                foreach (var neighbor in list)
                    foreach (var land in neighbor.FarmModule.LandData)
                    {
                        if (land.LandState == LandState.Mature && !land.ThiefPlayerIds.Contains(player.Uid) && farm.ThiefData[0].TargetId == 0 &&
                            Get<S2COccupy>(new C2SOccupy { PlayerId = neighbor.PlayerInfo.PlayerUid, LandId = land.LandId, ThiefId = 1 }).IsSuccess) robbed++;
                        if (land.LandState == LandState.Grow && land.WaterEndTime <= player.Now && farm.FreeWaterCnt < 10 &&
                            Get<S2CWatering>(new C2SWatering { PlayerId = neighbor.PlayerInfo.PlayerUid, LandId = land.LandId }).IsSuccess) watered++;
                    }
            }
        output.WriteLine($"thieves met on {met.Count} days, {lost / got:P0} of {got} flowers lost in {thefts} thefts, {robbed} plots robbed, {watered} watered");
        Assert.True(met.Count >= 5);
        Assert.InRange(lost / got, 0.1, 0.34);

        var season = Get<S2CFarmRankList>(new C2SFarmRankList());
        output.WriteLine($"rank {season.LeagueRankData.RankNum} with {season.LeagueRankData.RankScore}, the first has {season.LeagueRankRoleData[0].RankScore}, the fiftieth {season.LeagueRankRoleData[49].RankScore}");
        Assert.InRange(season.LeagueRankData.RankNum, 1, Population.Count / 2);
        clock.Start += TimeSpan.FromSeconds(season.LeagueRankData.RefreshTime + 5 - player.Now);
        online.Step(3);
        online.Enter(23);
        Assert.Single(player.Data.MailDatas, letter => letter is { Title: "5006090", Rewards.Count: > 0 });
        Assert.Empty(Get<S2CFarmRankList>(new C2SFarmRankList()).SeasonResultDropDatas);
    }
}
