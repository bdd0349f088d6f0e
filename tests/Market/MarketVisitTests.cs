using Halvost.GameMarket;
using Halvost.Tests.Home;

namespace Halvost.Tests.Market;

/// <summary>The market in the real game, by pointer events alone.</summary>
public sealed class MarketVisitTests(ITestOutputHelper output)
{
    const int lesson = 21;

    static int OpensAfter => MainLine.StageOf(SystemUnLockType.GameMarket);

    static GameMarketData Data => DataMgr.Inst.Data.GameMarketData;
    static UIGameMarketMain Page => UniWindowHelper.GetWindow<UIGameMarketMain>()!;

    /// <summary>The cat leads to the market, to its first workbench and its first worker; three sales later it is raised. Then the game dies, and everybody goes on where he stood.</summary>
    [Theory, InlineData("en"), InlineData("zh"), InlineData("ko")]
    public void WhoHasOpenedTheMarketIsLedThereAndSells(string language)
    {
        var folder = Directory.CreateTempSubdirectory("market").FullName;
        var now = new DateTime(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc);
        int uid;
        using (var game = new WholeGame(folder, now, language))
        {
            FirstMinutesTests.Enter(game);
            uid = game.Player.Uid;
            game.Close(() => { });
        }
        string before;
        using (var game = new WholeGame(folder, now.AddHours(1), language, WholeGame.Pictures($"market-{language}")))
        {
            var guides = TableMgr.Tables.TbGuide.DataList.Select(guide => guide.Id).ToList();
            game.World.Do(game.World.Find(uid)!, call => Advance(call.Player, guides));
            FirstMinutesTests.Enter(game);
            game.CloseGreetings();
            game.Until(() => Data.WorkerData.Exists(worker => worker.State != MarketWorkerState.Box), "the first worker at work", 60, () =>
            {
                // Only what the cat leaves open.
                if (UniWindowHelper.GetWindow<UIGuide>() is not { IsOpen: true, IsCreated: true, Comps.mUEPShowArea.Node: { IsActive: true } open }) return;
                game.Wait(0.4);
                game.Save("lesson");
                game.Tap(open);
            });
            game.Wait(1);
            game.Save("opened");
            Assert.Contains(lesson, DataMgr.Inst.Data.DoneGuides);
            game.Until(() => Data.ItemSaleNum.GetValueOrDefault(0) >= 3, "three sales", 90, () => game.Wait(0.1));
            game.Save("three-sales");
            Assert.Equal(15, DataMgr.Inst.GetPropsNum(PropsType.MarketCoin));
            game.Tap(Page.Comps.mMarketWorkbenchCompsBenches[0].mBtnBench.Node);
            game.Wait(0.4);
            game.Save("frame");
            game.Tap(Page.Comps.mBtnUpgrade.Node);
            game.Wait(0.2);
            game.Save("raised");
            Assert.Equal((2, 0), (Data.WorkbenchLevel(0), (int)Data.Coins));
            game.Until(() => Data.WorkerData[0].State == MarketWorkerState.Doing && GameMarketMgr.Inst.Sim!.Progress(Data.WorkerData[0]) > 0.3f, "him at the workbench", 30, () => game.Wait(0.02));
            before = Describe();
            // It is written at most a second and a half later; then the machine fails.
            var latest = Time.UnscaledNow + 1.6;
            while (Time.UnscaledNow < latest) game.Step();
        }
        using (var game = new WholeGame(folder, now.AddHours(1.1), language))
        {
            FirstMinutesTests.Enter(game);
            Assert.Equal(before, Describe());
            var sales = Data.ItemSaleNum[0];
            GameMarketMgr.Enter();
            game.Until(() => Data.ItemSaleNum[0] > sales, "the sale that he was working for", 15);
            game.Close(() => { });
        }
        output.WriteLine(before);
        Directory.Delete(folder, true);
    }

    static void Advance(Player player, List<int> guides)
    {
        var data = player.Data;
        data.StageData.MaxPassedStageIds[(int)StageType.Main] = OpensAfter;
        data.StageData.CurMainStageId = OpensAfter + 1;
        data.PlayerData.GuideData.DoneGuides.Clear();
        data.PlayerData.GuideData.DoneGuides.Add(guides.Where(id => id != lesson));
    }

    static string Describe() => $"{Data.Coins} coins, level {Data.WorkbenchLevel(0)}, {string.Join(", ", Data.WorkerData.Select(worker => $"worker {worker.Id} {worker.State} for {worker.ConsumerId}"))}, "
        + string.Join(", ", Data.ConsumerData.Select(consumer => $"customer {consumer.Id} {consumer.State}, {consumer.Task.Type} at {consumer.Task.WorkbenchIndex}"));
}
