using Halvost.Tests.Home;

namespace Halvost.Tests.Guild;

/// <summary>A member goes from the hall to the dragon, fights it until the time is up, and takes what it has brought, by pointer events alone.</summary>
[Trait("Long", "")]
public sealed class DragonByHandTests() : ByHand("dragon")
{
    const int Stage = 90, Server = 23;

    [Fact]
    public void AMemberFightsTheDragonOfHisGuild()
    {
        DateTime now;
        using (var begin = Start(new(2026, 5, 6, 9, 0, 0, DateTimeKind.Utc)))
        {
            DataMgr.Inst.SetCompletedGuide(1);
            var jump = UserService.Inst.RequestGm(GmCmdType.JumpStage, $"{Stage}", "armed");
            begin.Until(() => jump.IsCompleted, "the stage");
            begin.World.Do(begin.World.Find(DataMgr.Inst.Data.UId)!, call =>
            {
                var guilds = call.Guilds();
                guilds.Admit(guilds.All.First(guild => !guild.IsFull), call.Player.Uid, call.Now);
            });
            now = begin.Now;
        }
        var game = Start(now.AddSeconds(5), "dragon");
        game.CloseGreetings();
        var nest = GoToNest(game, isFirst: true);
        game.Save("nest");
        var (level, hp) = (DragonFightService.Inst.DragonFightData!.DragonLevel, DragonFightService.Inst.Hp);

        game.Open<UIDragonFight>(nest.mBtnFight.Node);
        game.Wait(5);
        game.Save("fight");
        // The connection breaks. He fights on, and nobody asks him anything.
        game.World.Find(DataMgr.Inst.Data.UId)!.Link!.Close();
        game.Until(() => UniWindowHelper.GetWindow<UIDungeonRewards>() is { IsOpen: true }, "the rewards", TableMgr.Tables.TbDragonFight.Data.LimitTime + 20);
        game.Wait(1);
        game.Save("rewards");
        game.Tap(UniWindowHelper.GetWindow<UIDungeonRewards>()!.Comps.mOBtnConfirm.Node);
        game.Wait(1.5);
        game.Save("after");
        var after = DragonFightService.Inst.DragonFightData!;
        Assert.Equal(1, after.FightCount);
        Assert.True(after.DragonLevel > level || DragonFightService.Inst.Hp < hp);
        Assert.Equal($"{ProgressRankingService.Inst.GetRankInfo(RankActivity.DragonFightRank)!.RankNum}", nest.mTmpMyRankNum.Value);
        // He has done more than anybody else.
        Assert.Contains(nest.mTopRankingShowCompsTopsList, top => top.mTmpName.Value == UIHelper.GetShowName(UserService.Inst.PlayerData.BaseData));

        // Killed in the middle of the next one, the game begins with the home screen's battle, and that fight has not been.
        var score = Score;
        game.Open<UIDragonFight>(nest.mBtnFight.Node);
        game.Wait(5);
        game.Dispose();
        using var again = Start(new(2026, 5, 10, 15, 59, 0, DateTimeKind.Utc));
        again.Until(() => DragonFightService.Inst.DragonFightData is not null && BattleMgr.Inst.BattleRunning, "the dragon, and his own battle");
        Assert.Equal(score, Score);
        again.CloseGreetings();
        // He is there when the week ends: a new dragon comes, and nobody has done anything to it.
        nest = GoToNest(again, isFirst: false);
        Assert.False(nest.mTransNobody.ActiveSelf);
        again.Until(() => nest.mTransNobody.ActiveSelf && nest.mTmpRefreshTime.Value.StartsWith("6d", StringComparison.Ordinal), "the next week", 80);
        Assert.Equal(1, DragonFightService.Inst.DragonFightData!.DragonLevel);
    }

    static string? Score => ProgressRankingService.Inst.GetRankInfo(RankActivity.DragonFightRank)?.RankScore;

    /// <param name="isFirst">The guild welcomes him.</param>
    static UIDragonFightInfoComps GoToNest(WholeGame game, bool isFirst)
    {
        var square = game.Open<UISquare>(WholeGame.Tab(3)).Comps;
        var hall = game.Open<UIGuildDetail>(square.mBtnUnion.Node).Comps;
        if (isFirst)
        {
            game.Wait(1.5);
            game.Tap(hall.mGuildWelcomeCompsWelcome.mBtnGo.Node);
        }
        game.Wait(0.5);
        return game.Open<UIDragonFightInfo>(hall.mBtnBoss.Node).Comps;
    }
}
