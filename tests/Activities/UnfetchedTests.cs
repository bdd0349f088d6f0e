using Halvost.Tests.Shop;

namespace Halvost.Tests.Activities;

/// <summary>
/// Everything that ends is asked the same: somebody has earned something in time, and not fetched it. Is it there afterwards,
/// all of it and once? Whatever else ends one day belongs into this list.
/// </summary>
public sealed class UnfetchedTests : IDisposable
{
    const int Week = 7;

    /// <param name="Days">After which it is over.</param>
    /// <param name="Earn">Tells what is due.</param>
    /// <param name="Find">What he has got.</param>
    /// <param name="Age">Leaves the ended event as an older version did, which sent nothing.</param>
    sealed record Ending(int Days, Func<Field, string> Earn, Func<Field, string> Find, Action<Field>? Age = null);

    static readonly Dictionary<string, Ending> all = new()
    {
        ["pass"] = new(28, game =>
        {
            game.Do(player =>
            {
                player.Unlock(SystemUnLockType.PassCard);
                player.Bag.Add(PropsType.DragonCrystal, 250);
            });
            return Sum(TableMgr.Tables.TbPassCard.DataList.Take(3).Select(row => row.NoneReward));
        }, Letters(5016001)),

        ["dragon"] = new(Week, game =>
        {
            game.Do(player => player.Own.Dragon = new() { Week = GameCalendar.WeekStart(player.Now), HasFought = true, Reached = 4 });
            return Sum(TableMgr.Tables.TbDragonFight.Data.PassFreeRewards.Take(4));
        }, Letters(5009701)),

        ["contest"] = new(3, game =>
        {
            const int score = 400;
            game.Do(player =>
            {
                player.Pass(70);
                player.Did(TaskActionType.ShopGet, score, (int)PropsType.Skill);
            });
            var rounds = Contest.TaskRewards;
            return Sum(rounds.SelectMany(round => round).Where(goal => goal.Key <= score).SelectMany(goal => goal.Value)
                .Concat(Contest.TaskRoundRewards.Where((_, round) => rounds[round].Keys.Max() <= score).SelectMany(reward => reward)));
        }, game => Letters(Contest.Name)(game)),

        ["purchases"] = new(14, game =>
        {
            game.Do(player => player.Unlock(SystemUnLockType.TotalRecharge));
            game.Do(player => player.Data.ShopData.ShopIaps[1] = 100);
            return Sum(TableMgr.Tables.TbTotalChargeRewards.Data.Rewards.Where(reward => reward.Key <= 100).SelectMany(reward => reward.Value));
        }, game =>
        {
            // Paid too late.
            game.Do(player => player.Data.ShopData.ShopIaps[1] = 100_000);
            return Letters(1002059)(game);
        }, game => game.Do(player =>
        {
            player.Data.ShopData.ShopIaps[1] = 100;
            player.Data.TotalRechargeData.ReceivedRewards.Clear();
            player.Own.PaidInTime = null;
        })),

        ["diary"] = new(10, game =>
        {
            game.Do(player => player.Unlock(SystemUnLockType.Diary7));
            var (tasks, extras) = (TableMgr.Tables.TbAssignmentDiary.DataList.Take(20).ToList(), TableMgr.Tables.TbAssignmentDiaryExtra.DataList);
            game.Do(player =>
            {
                foreach (var task in tasks) player.Data.Diary7Data.ProgressMap[task.Id] = task.NumRequire;
            });
            return Sum(tasks.Select(task => task.Reward).Concat(extras.Where(extra => extra.Progress <= tasks.Count).Select(extra => extra.Reward)));
        }, Letters(1002039), game => game.Do(player =>
        {
            player.Data.Diary7Data.ReceiveAssignmentIds.Clear();
            player.Data.Diary7Data.ReceiveExtraRewardIds.Clear();
        })),

        ["farm"] = new(Week, game =>
        {
            game.Do(player =>
            {
                player.Pass(70);
                player.Unlock(SystemUnLockType.FlowerRoom);
                Contests.Add(player, RankActivity.FarmRank, 1_000_000);
            });
            return Sum(TableMgr.Tables.TbGreenHouseRankReward.DataList[0].Rewards);
        }, Letters(5006090)),

        ["bomb"] = new(3, game =>
        {
            game.Do(player => player.Unlock(SystemUnLockType.CatBomb));
            game.LogIn();
            DataMgr.Inst.TryStartAssignmentBoomTask();
            game.Do(player => player.Pass(TimedTasks.Set!.TaskStageId[^1]));
            game.LogIn();
            // As the report of a won stage does.
            DataMgr.Inst.OnMoreSites();
            game.Step(30);
            return string.Join(' ', TimedTasks.Rewards.Select(_ => 1)) + " hero 1";
        }, game =>
        {
            DataMgr.Inst.TryStartAssignmentBoomTask();
            game.Step(30);
            return string.Join(' ', TimedTasks.Rewards.Select(row => ShopLimits.BuyCount(game.Player.Data.ShopData, row))) + $" hero {game.Player.Bag.Count(TimedTasks.Set!.PropId)}";
        }, game => game.Change(player =>
        {
            foreach (var row in TimedTasks.Rewards) player.Data.ShopData.Shops.Remove(row.Id);
            player.Bag.Pay(TimedTasks.Set!.PropId, 1);
            player.Data.RoleData.RolesDetail.Remove(TableMgr.Tables.TbProps.Get(TimedTasks.Set.PropId).Index);
            DataMgr.Inst.Data.AssignmentBoom.IsSettled = false;
        })),

        ["market"] = new(Week, game =>
        {
            game.Unlock(SystemUnLockType.GameMarket);
            game.LogIn();
            var (market, tables) = (DataMgr.Inst.Data.GameMarketData, TableMgr.Tables);
            foreach (var bench in tables.TbMarketWorkbench.DataList) (market.WorkbenchDatas[bench.Type], market.ItemSaleNum[bench.Type]) = ((bench.UpgradeCost.Count, 0), 1000);
            market.Ability = [.. tables.TbMarketAbility.DataList.Select(ability => ability.Id)];
            market.Points = 7;
            DataMgr.Inst.SaveMarket();
            game.Step(60);
            var rewards = tables.TbMarketQuest.DataList.ConvertAll(quest => quest.Rewards);
            var portrait = rewards.Single(reward => tables.TbProps.Get(reward.DropsId).Type == PropsType.Head);
            return $"{7 + rewards.Where(reward => reward != portrait).Aggregate(BigInteger.Zero, (sum, reward) => sum + reward.Num)} points, {portrait.DropsId} 1, 0 workbenches";
        }, game =>
        {
            game.Step(60);
            var (market, portrait) = (DataMgr.Inst.Data.GameMarketData, TableMgr.Tables.TbMarketQuest.DataList[^1].Rewards.DropsId);
            return $"{market.Points} points, {portrait} {game.Player.Bag.Count(portrait)}, {market.WorkbenchDatas.Count} workbenches";
        }),
    };

    static Cfg.Ranking.CfgTopRankingActivity Contest => TableMgr.Tables.TbTopRankingActivity.Get(RankActivity.SkillScoreRank);

    static string Sum(IEnumerable<Item> items) => Sum(items.Select(item => (item.Id, item.Num)));

    static string Sum(IEnumerable<(int Id, BigInteger Num)> items) =>
        string.Join(", ", items.GroupBy(item => item.Id).OrderBy(same => same.Key).Select(same => $"{same.Key} {same.Aggregate(BigInteger.Zero, (sum, item) => sum + item.Num)}"));

    /// <summary>What lies in all letters with that title.</summary>
    static Func<Field, string> Letters(int title) => game =>
        Sum(game.Player.Data.MailDatas.Where(letter => letter.Title == $"{title}").SelectMany(letter => letter.Rewards).Select(reward => (reward.Key, Bag.Parse(reward.Value))));

    public static TheoryData<string, string> Cases => [.. from name in all.Keys from way in (string[])["away", "killed", "there"] select (name, way)];

    public static TheoryData<string> Aged => [.. all.Where(ending => ending.Value.Age is not null).Select(ending => ending.Key)];

    readonly string folder = Directory.CreateTempSubdirectory("unfetched").FullName;
    readonly Field game;

    // Noon on the server's first day, a Wednesday.
    public UnfetchedTests() => game = new(options: new() { Folder = folder }, start: new DateTime(2025, 1, 8, 4, 0, 0, DateTimeKind.Utc));

    public void Dispose()
    {
        var errors = game.Errors.ToArray();
        game.Dispose();
        Directory.Delete(folder, true);
        Assert.Empty(errors);
    }

    [Theory, MemberData(nameof(Cases)), Trait("Long", "")]
    public void WhatWasEarnedInTimeIsThereAfterwardsOnce(string name, string way)
    {
        var ending = all[name];
        var due = ending.Earn(game);
        game.Step(5);
        var pause = TimeSpan.FromDays(ending.Days + 0.5);
        if (way == "there") game.Wait(pause);
        else game.Restart(pause, isKilled: way == "killed");
        for (var login = 0; login < 3; login++)
        {
            Assert.Equal((login, due), (login, ending.Find(game)));
            if (way == "killed") game.Restart(TimeSpan.FromMinutes(1), isKilled: true);
            else game.LogIn();
        }
    }

    [Theory, MemberData(nameof(Aged))]
    public void WhatAnOlderVersionHasLeftIsThereToo(string name)
    {
        var ending = all[name];
        var due = ending.Earn(game);
        game.Wait(TimeSpan.FromDays(ending.Days + 0.5));
        game.Do(player => player.Data.MailDatas.Clear());
        ending.Age!(game);
        game.LogIn();
        Assert.Equal(due, ending.Find(game));
        game.LogIn();
        Assert.Equal(due, ending.Find(game));
    }
}
