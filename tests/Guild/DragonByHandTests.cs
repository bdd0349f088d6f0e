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
public sealed class DragonByHandTests : IDisposable
{
    const int Stage = 90, Server = 23;

    readonly string folder = Directory.CreateTempSubdirectory("dragon").FullName;

    public void Dispose() => Directory.Delete(folder, true);

    static T Open<T>(WholeGame game, Node button) where T : UIWindow
    {
        game.Tap(button);
        game.Until(() => UniWindowHelper.GetWindow<T>() is { IsOpen: true }, typeof(T).Name);
        game.Wait(0.5);
        return UniWindowHelper.GetWindow<T>()!;
    }

    static WholeGame Start(string folder, DateTime now)
    {
        var game = new WholeGame(folder, now, "en", WholeGame.Pictures("dragon"));
        FirstMinutesTests.Enter(game);
        game.Until(() => !UniWindowHelper.HasWindow<UIOpenShow>(), "the end of the opening");
        return game;
    }

    [Fact]
    public void AMemberFightsTheDragonOfHisGuild()
    {
        DateTime now;
        using (var begin = Start(folder, new(2026, 5, 6, 9, 0, 0, DateTimeKind.Utc)))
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
        using var game = Start(folder, now.AddSeconds(5));
        game.CloseGreetings();
        List<UIButtonSuper> tabs = [];
        WindowManager.Get("Halvost.UI.UIMainTab")!.Root.GetInChildren(tabs);
        var square = Open<UISquare>(game, tabs.FindAll(tab => tab.Node.Name == "Tab")[3].Node).Comps;
        var hall = Open<UIGuildDetail>(game, square.mBtnUnion.Node).Comps;
        game.Wait(1.5);
        game.Tap(hall.mGuildWelcomeCompsWelcome.mBtnGo.Node);
        game.Wait(0.5);
        var nest = Open<UIDragonFightInfo>(game, hall.mBtnBoss.Node).Comps;
        game.Save("nest");
        var (level, hp) = (DragonFightService.Inst.DragonFightData!.DragonLevel, DragonFightService.Inst.Hp);

        Open<UIDragonFight>(game, nest.mBtnFight.Node);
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
