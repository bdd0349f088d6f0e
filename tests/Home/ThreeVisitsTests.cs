using Halvost.Tests.Activities;

namespace Halvost.Tests.Home;

/// <summary>A day of somebody who has played for twelve, paid nothing and learnt everything: he comes three times, and nothing stands in his way.</summary>
[Trait("Long", ""), Trait("Kind", "slow")]
public sealed class ThreeVisitsTests(ITestOutputHelper output) : IDisposable
{
    const int Days = 12;

    static readonly Type[] gifts = [typeof(UIDaily), typeof(UICommGet), typeof(UICommRankSettle)],
        sales = [typeof(UIPassCard), typeof(UIFirstCharge), typeof(UIAutoMergeAdvPack), typeof(UISecretShop), typeof(UIOfflineAd), typeof(UIShopResPop)];

    readonly string folder = Directory.CreateTempSubdirectory("visits").FullName;

    public void Dispose() => Directory.Delete(folder, true);

    static UIMainComps Home => UniWindowHelper.GetWindow<UIMain>()!.Comps;

    static IEnumerable<Type> Pages => WindowManager.Stack.Where(window => window.IsOpen && window.WindowLayer is >= Constants.UIMiddleOrder and < Constants.UITopOrder).Select(window => window.GetType());

    /// <summary>What comes while he touches nothing but gifts.</summary>
    List<Type> Comes(WholeGame game)
    {
        const double patience = 10;
        var (home, seen) = (Pages.ToHashSet(), new List<Type>());
        for (var end = Time.UnscaledNow + patience; Time.UnscaledNow < end; game.Wait(0.1))
            foreach (var page in Pages.Where(page => !home.Contains(page) && !seen.Contains(page)).ToList())
            {
                seen.Add(page);
                output.WriteLine($"  {page.Name}");
            }
        return seen;
    }

    [Fact]
    public void NothingComesUnaskedButGiftsAndOneOffer()
    {
        var start = new DateTime(2026, 5, 4, 0, 0, 0, DateTimeKind.Utc);
        SavesTests.Play(folder, Days, start, start.AddDays(Days - 1) + FreePlayer.LongestDay);
        var pictures = WholeGame.Pictures("visits");
        foreach (var hours in (double[])[0, 5, 12.5])
        {
            using var game = new WholeGame(folder, start.AddDays(Days).AddHours(hours), "en", pictures);
            output.WriteLine($"after {hours} hours");
            FirstMinutesTests.Enter(game);
            var greetings = Comes(game);
            Assert.Empty(hours == 0 ? greetings.Except(gifts) : greetings);
            // Two touches bring the income of the hours between.
            var gold = DataMgr.Inst.UIGoldNum;
            game.Tap(game.Open<UIOffline>(Home.mBtnOffline.Node).Comps.mBtnClaim.Node);
            var offers = Comes(game);
            Assert.True(DataMgr.Inst.UIGoldNum > gold);
            Assert.Equal(hours == 0 ? 1 : 0, offers.Count);
            Assert.Empty(offers.Except(sales));
            game.Save("offer");
            foreach (var offer in offers) game.Tap(WindowManager.Get(offer)!.Root.FindDeep("Close")!);
            var player = new Stranger(game);
            for (var end = Time.UnscaledNow + 120; Time.UnscaledNow < end; player.Play(0.3)) Assert.DoesNotContain(Pages, sales.Contains);
            game.Save("later");
            output.WriteLine($"  {player.Story}");
            game.Close(() => { });
        }
    }
}
