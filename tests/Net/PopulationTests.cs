using Halvost.Content.Tables;

namespace Halvost.Tests.Net;

public sealed class PopulationTests
{
    [Fact]
    public void ANewcomerIsAmongEqualsWhoGetOnByTheDay()
    {
        using var online = new Online(tables: new TableBuilder(WorldTests.ContentFolder()).Rows);
        online.Enter(23);
        var people = online.World.Population.Of(23);
        var first = people.Select(p => (p.Name, p.Stage, Power: p.Score(RankActivity.UserPowerRank))).ToList();
        Assert.Equal(Population.Count, first.Count);
        Assert.InRange(first.Max(p => p.Stage), 60, 160);
        Assert.InRange(first.Count(p => p.Stage < 30), 100, 250);
        Assert.All(first, p => Assert.True(p.Name.Length > 0 && p.Power > 0));
        Assert.Equal(Population.Count, first.Select(p => p.Name).Distinct().Count());
        // Who has come further is stronger, by and large.
        Assert.True(people.Take(30).Sum(p => (double)p.Stats.FightPower()) > 3 * people.Skip(200).Take(30).Sum(p => (double)p.Stats.FightPower()));

        online.World.Command("time +10d");
        Assert.True(people[0].Stage > first[0].Stage);
        Assert.Equal(first[5].Name, people[5].Name);
        Assert.True(online.World.Population.Of(1)[0].Stage > people[0].Stage);
        Assert.Same(people[7], online.World.Population.Find(people[7].Uid));

        var info = online.Until(NetworkMgr.Inst.Request<S2CGetPlayerInfo>(new C2SGetPlayerInfo { UId = people[3].Uid })).Reply!;
        Assert.Equal((people[3].Name, BigInteger.Parse(info.BaseData.Power)), (info.BaseData.NickName, people[3].Stats.FightPower()));
        var battle = PublicRecords.Battle(people[3].Data, people[3].Stats);
        Assert.Equal(battle.UsingSkillIds.Count, battle.UsingSkillLevels.Count);
        Assert.True(battle.UsingSkillIds[0] > 0 && battle.UsingEquipments[0] > 5);
    }

    [Fact]
    public void NobodyHasMoreThanAPlayerCouldHaveEarned()
    {
        using var online = new Online(tables: new TableBuilder(WorldTests.ContentFolder()).Rows);
        online.World.Command("time +30d");
        var people = online.World.Population.Of(23);
        foreach (var data in people.Select(p => p.Data))
        {
            var (roles, levels) = (data.RoleData.RolesDetail.Values, data.MasteryData.MasteryLevel);
            Assert.All(roles, role => Assert.InRange(role.Level, 1, LeaderGrowth.Cap(role.Star)));
            Assert.InRange(MasteryTree.Spent(levels, isPromotion: false), 0, roles.Sum(role => role.Level - 1));
            Assert.InRange(MasteryTree.Spent(levels, isPromotion: true), 0, roles.Sum(role => role.Star));
            Assert.All(levels.Keys, id => Assert.True(MasteryTree.IsOpen(TableMgr.Tables.TbMastery.Get(id), levels) && !MasteryTree.IsRowTaken(TableMgr.Tables.TbMastery.Get(id), levels)));
            // Traits and Dreamland open together.
            var (stages, isDreaming) = (data.StageData, data.SystemUnlockData.UnlockedSystems.Contains((int)SystemUnLockType.TraitStage));
            Assert.Equal(isDreaming, data.TraitData.Info[(int)PropsType.FlowerUncommon].EntryInfo.Count > 0);
            Assert.Equal(isDreaming ? DreamRun.LevelOf(BigInteger.Parse(stages.TraitStageMaxDamage, CultureInfo.InvariantCulture)) : 0, stages.MaxPassedStageIds[(int)StageType.Trait]);
            Assert.All(data.ReSearchData.ReSearchData_.Keys, id => Assert.True(StatsSources.IsResearchOpen(TableMgr.Tables.TbReSearch.Get(id), data.ReSearchData)));
            foreach (var (type, places) in data.EquipmentEnhanceData.TypeEnhanceData)
                for (var place = 0; place < places.Levels.Count; place++)
                    Assert.True(Enhancing.NextBreak(TableMgr.Tables.TbEquipmentEnhance.Get((EquipmentType)type), place, places.BreakNums[place]) is not { } stop || places.Levels[place] <= stop);
        }
        var best = people[0].Data;
        Assert.True(best.RoleData.RolesDetail.Values.Any(role => role is { Star: > 2, Level: > 30 }) && best.MasteryData.MasteryLevel.Values.Sum() > 50 && best.ReSearchData.ReSearchData_.Values.Sum() > 50
            && best.PictorialBookData.PictorialBookLevels.Values.Sum() > 50 && best.EquipmentEnhanceData.TypeEnhanceData[0].Levels.Sum() > 50);
    }

    [Fact]
    public void PeopleAreThereAtEveryHourAndBuildBeforeMidnight()
    {
        using var online = new Online(tables: new TableBuilder(WorldTests.ContentFolder()).Rows);
        online.World.Command("time +30d");
        const int step = 1800;
        foreach (var server in (int[])[23, 13, 1])
        {
            var (people, hours, start) = (online.World.Population.Of(server), new int[24], GameCalendar.WeekStart(online.World.Clock.Now) - GameCalendar.Week);
            for (var time = start; time < start + GameCalendar.Week; time += step)
                foreach (var (isOnline, since) in people.Select(who => who.PresenceAt(time)))
                {
                    if (!isOnline) continue;
                    hours[time / 3600 % 24]++;
                    Assert.InRange(time - since, 0, 4500);
                }
            Assert.InRange(hours.Min(), hours.Max() / 2, hours.Max());

            for (var day = GameCalendar.DayNumber(start); day < GameCalendar.DayNumber(start) + 7; day++)
                foreach (var who in people)
                {
                    // Before each visit he was away, also where the last one went on after midnight.
                    if (who.PresenceAt(start + (day - GameCalendar.DayNumber(start)) * GameCalendar.Day) is (true, var since)) Assert.False(who.PresenceAt(since - 1).IsOnline);
                    if (who.DragonFightsOn(day) is { Count: > 0, Time: var time }) Assert.Equal((day, true), (GameCalendar.DayNumber(time), who.PresenceAt(time).IsOnline));
                }
        }
    }

    [Fact]
    public void OnlyTheAblestWearWhatOnlyTheFirstCanWin()
    {
        using var online = new Online(tables: new TableBuilder(WorldTests.ContentFolder()).Rows);
        var kinds = typeof(ContestKind).Assembly.GetTypes().Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(ContestKind))).Select(type => (ContestKind)Activator.CreateInstance(type)!).ToList();
        var prizes = Enum.GetValues<RankActivity>().SelectMany(type => kinds.Where(kind => kind.Holds(type)).SelectMany(kind => kind.Prize(type, 1).Concat(kind.Prize(type, 2)))).Select(item => item.Id)
            .Concat(TableMgr.Tables.TbRankLeader.DataList.Select(row => row.LeaderReward.Id)).ToHashSet();
        var people = online.World.Population.Of(23);
        foreach (var (days, least) in (ReadOnlySpan<(int, int)>)[(0, 0), (8, 5), (51, 5)])
        {
            online.World.Command($"time +{days}d");
            var winners = Enumerable.Range(0, people.Count).Where(i => people[i].Card is var card && (prizes.Contains(card.HeadBoxId) || prizes.Contains(card.TitleId) || prizes.Contains(card.HeadId))).ToList();
            Assert.InRange(winners.Count, least, least * 2);
            Assert.All(winners, place => Assert.InRange(place, 0, 9));
        }
    }
}
