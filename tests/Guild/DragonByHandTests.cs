using Buf;
using Cfg;
using Halvost.Engine;
using Halvost.Game;
using Halvost.Server;
using Halvost.Tests.Home;
using Halvost.UI;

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
        using var game = Start(now.AddSeconds(5), "dragon");
        game.CloseGreetings();
        var square = game.Open<UISquare>(WholeGame.Tab(3)).Comps;
        var hall = game.Open<UIGuildDetail>(square.mBtnUnion.Node).Comps;
        game.Wait(1.5);
        game.Tap(hall.mGuildWelcomeCompsWelcome.mBtnGo.Node);
        game.Wait(0.5);
        var nest = game.Open<UIDragonFightInfo>(hall.mBtnBoss.Node).Comps;
        game.Save("nest");
        var (level, hp) = (DragonFightService.Inst.DragonFightData!.DragonLevel, DragonFightService.Inst.Hp);

        game.Open<UIDragonFight>(nest.mBtnFight.Node);
        game.Wait(5);
        game.Save("fight");
        game.Until(() => UniWindowHelper.GetWindow<UIDungeonRewards>() is { IsOpen: true }, "the end of the fight", TableMgr.Tables.TbDragonFight.Data.LimitTime + 20);
        game.Wait(0.5);
        game.Save("rewards");
        game.Tap(UniWindowHelper.GetWindow<UIDungeonRewards>()!.Comps.mOBtnConfirm.Node);
        game.Wait(1.5);
        game.Save("after");
        var after = DragonFightService.Inst.DragonFightData!;
        Assert.Equal(1, after.FightCount);
        Assert.True(after.DragonLevel > level || DragonFightService.Inst.Hp < hp);
        Assert.Equal($"{ProgressRankingService.Inst.GetRankInfo(RankActivity.DragonFightRank)!.RankNum}", nest.mTmpMyRankNum.Value);
        Assert.Empty(game.Errors);
    }
}
