using Buf;
using Cfg;
using Halvost.Engine;
using Halvost.Game;
using Halvost.Tests.Home;
using Halvost.UI;

namespace Halvost.Tests.Guild;

/// <summary>A player founds a guild and lets the first applicant in, by pointer events alone.</summary>
[Trait("Long", "")]
public sealed class GuildByHandTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("guild").FullName;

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
        var game = new WholeGame(folder, now, "en", WholeGame.Pictures("guild"));
        FirstMinutesTests.Enter(game);
        game.Until(() => !UniWindowHelper.HasWindow<UIOpenShow>(), "the end of the opening");
        return game;
    }

    [Fact]
    public void AFounderChoosesAFlagBuildsAndLetsTheFirstApplicantIn()
    {
        DateTime now;
        using (var begin = Start(folder, new(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc)))
        {
            DataMgr.Inst.SetCompletedGuide(1);
            var gems = UserService.Inst.RequestGm(GmCmdType.ChangeProps, $"{TableMgr.Tables.TbProps.Get(PropsType.Gem, 0)!.Id}", "1000");
            begin.Until(() => gems.IsCompleted, "gems");
            var jump = UserService.Inst.RequestGm(GmCmdType.JumpStage, "55");
            begin.Until(() => jump.IsCompleted, "stage 55");
            now = begin.Now;
        }
        using var game = Start(folder, now.AddSeconds(5));
        game.CloseGreetings();
        List<UIButtonSuper> tabs = [];
        WindowManager.Get("Halvost.UI.UIMainTab")!.Root.GetInChildren(tabs);
        var square = Open<UISquare>(game, tabs.FindAll(tab => tab.Node.Name == "Tab")[3].Node).Comps;

        var list = Open<UIGuildAddList>(game, square.mBtnUnion.Node).Comps;
        game.Until(() => list.mLVSRectRanks.CellOf(0) is not null, "the guilds");
        game.Save("list");
        var create = Open<UIGuildCreate>(game, list.mBtnCreate.Node).Comps;
        var flags = Open<UIGuildMgr>(game, create.mBtnChangeIcon.Node).Comps;
        game.Tap(flags.mMgrFlagCellCompsItemList[6].mBtnInfo.Node);
        game.Tap(flags.mBtnMgrList[1].Node);
        game.Tap(flags.mMgrFlagCellCompsItemList[4].mBtnInfo.Node);
        game.Tap(flags.mBtnOk.Node);
        game.Wait(0.5);
        game.Tap(create.mInputName.Node);
        Input.Type("Copper Kettle");
        game.Tap(create.mBtnAutoReview.Node);
        game.Save("founding");
        var hall = Open<UIGuildDetail>(game, create.mBtnGemCreate.Node).Comps;
        game.Wait(1.5);
        game.Save("founded");
        var data = GuildService.Inst.Data!;
        // What is longer than a name may be can't be typed.
        Assert.Equal(("Copper Kettl", 0), (data.GuildInfoData.Name, data.GuildInfoData.AutoAgreeAdd));
        game.Tap(hall.mGuildWelcomeCompsWelcome.mBtnGo.Node);
        game.Wait(0.3);

        var members = Open<UIGuildDetailMgr>(game, hall.mBtnMgr.Node).Comps;
        var rewards = Open<UICommGet>(game, members.mBtnFreeBuild.Node).Comps;
        game.Save("built");
        game.Wait(1);
        game.Tap(rewards.mBtngetReward.Node);
        game.Until(() => UniWindowHelper.GetWindow<UICommGet>() is not { IsOpen: true }, "the end of the rewards");
        // Minutes of a whole game are long.
        var guilds = game.World.Guilds(23);
        guilds.Of(DataMgr.Inst.Data.UId)!.NextSeeker = game.World.Clock.Now + 2;
        guilds.Reconsider();
        game.Until(() => members.mRedPointCompsMgr.Root.ActiveSelf, "an applicant");
        var review = Open<UIGuildMgr>(game, members.mBtnMgr.Node).Comps;
        game.Save("applicant");
        game.Tap(review.mLVSRectRanks.CellOf(0)!.FindDeep("Yes")!);
        game.Until(() => GuildService.Inst.Data!.GuildRoleDatas.Count == 2, "the second member");
        game.Wait(0.5);
        game.Save("member");
        Assert.Empty(GuildService.Inst.Data!.ReviewList);
        Assert.Empty(game.Errors);
    }
}
