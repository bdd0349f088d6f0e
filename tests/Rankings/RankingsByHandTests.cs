using Halvost.Tests.Home;

namespace Halvost.Tests.Rankings;

/// <summary>A contest as the player sees it, from the button over the battle to the end.</summary>
[Trait("Long", "")]
public sealed class RankingsByHandTests() : ByHand("rankings")
{
    static DateTime On(int day) => new DateTime(2026, 5, 3, 9, 0, 0, DateTimeKind.Utc).AddDays(day);

    [Fact]
    public void AContestIsWonAndTellsSoAWeekLater()
    {
        using (var game = Start(On(1)))
        {
            game.Until(() => !UniWindowHelper.HasWindow<UIOpenShow>(), "the end of the opening");
            game.World.Do(game.Player, call =>
            {
                var player = call.Player;
                player.Data.PlayerData.GuideData.DoneGuides.Add(TableMgr.Tables.TbGuide.DataList.Select(guide => guide.Id));
                (player.Data.StageData.MaxPassedStageIds[(int)StageType.Main], player.Data.StageData.CurMainStageId) = (50, 51);
                player.Did(TaskActionType.ShopGet, 1000, (int)PropsType.Skill);
            });
        }
        using (var game = Start(On(2), "rankings"))
        {
            game.Wait(3);
            game.CloseGreetings();
            var home = UniWindowHelper.GetWindow<UIMain>()!.Comps;
            Assert.Equal("Rank 1", home.mTmpTROnceNum.Value);
            game.Save("home");
            var contest = game.Open<UITopRanking>(home.mBtnTROnce.Node).Comps;
            game.Save("contest");
            game.Tap(contest.mBtntab2.Node);
            game.Wait(0.3);
            game.Save("goals");
            var gems = DataMgr.Inst.GetPropsNum(PropsType.Gem);
            var rewards = game.Open<UICommGet>(contest.mTopRankingTaskCompsTaskList[0].mBtnGet.Node).Comps;
            Assert.Equal(gems + 10, DataMgr.Inst.GetPropsNum(PropsType.Gem));
            game.Tap(rewards.mBtngetReward.Node);
            game.Wait(1);
            game.Save("claimed");
            game.Tap(contest.mBtnClose.Node);
            game.Wait(0.5);

            var square = game.Open<UISquare>(WholeGame.Tab(3)).Comps;
            game.Save("plaza");
            var ranking = game.Open<UIProgressRanking>(square.mBtnRanking.Node).Comps;
            game.Save("strongest");
            game.Tap(ranking.mBtntab1.Node);
            game.Wait(1);
            game.Save("race");
            var list = ranking.mProgressRankingLegendPageCompsSubProgressRankingLegendPage.mLVSRectRank;
            rewards = game.Open<UICommGet>(Enumerable.Range(0, list.Count).Select(list.CellOf).OfType<Node>().First(cell => cell.FindDeep("Claim") is { IsActive: true }).FindDeep("Claim")!).Comps;
            game.Tap(rewards.mBtngetReward.Node);
            game.Wait(1.5);
            game.Save("race-claimed");
            game.Tap(ranking.mBtnClose.Node);
            game.Wait(0.5);
        }
        using (var game = Start(On(9), "rankings-later"))
        {
            game.Until(() => UniWindowHelper.GetWindow<UICommRankSettle>() is { IsOpen: true, IsCreated: true }, "the end of the contest", each: game.CloseGreetings);
            game.Wait(2);
            game.Save("end");
            // A touch on what was won goes on as one beside it does.
            game.Tap(UniWindowHelper.GetWindow<UICommRankSettle>()!.Comps.mItemPropNumCompsItemList[0].Root);
            game.Wait(0.5);
            game.Save("flying");
            Assert.False(UniWindowHelper.GetWindow<UICommRankSettle>() is { IsOpen: true });
            game.Wait(2);
            game.Save("home-again");
        }
    }
}
