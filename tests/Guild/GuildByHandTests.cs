using Halvost.Tests.Home;

namespace Halvost.Tests.Guild;

/// <summary>A player founds a guild and lets the first applicant in, by pointer events alone.</summary>
[Trait("Long", "")]
public sealed class GuildByHandTests() : ByHand("guild")
{
    [Fact]
    public void AFounderChoosesAFlagBuildsAndLetsTheFirstApplicantIn()
    {
        DateTime now;
        using (var begin = Start(new(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc)))
        {
            DataMgr.Inst.SetCompletedGuide(1);
            var gems = UserService.Inst.RequestGm(GmCmdType.ChangeProps, $"{TableMgr.Tables.TbProps.Get(PropsType.Gem, 0)!.Id}", "1000");
            begin.Until(() => gems.IsCompleted, "gems");
            var jump = UserService.Inst.RequestGm(GmCmdType.JumpStage, "52");
            begin.Until(() => jump.IsCompleted, "stage 52");
            now = begin.Now;
        }
        using var game = Start(now.AddSeconds(5), "guild");
        game.CloseGreetings();
        var square = game.Open<UISquare>(WholeGame.Tab(3)).Comps;

        var list = game.Open<UIGuildAddList>(square.mBtnUnion.Node).Comps;
        game.Until(() => list.mLVSRectRanks.CellOf(0) is not null, "the guilds");
        game.Save("list");
        var create = game.Open<UIGuildCreate>(list.mBtnCreate.Node).Comps;
        var flags = game.Open<UIGuildMgr>(create.mBtnChangeIcon.Node).Comps;
        game.Tap(flags.mMgrFlagCellCompsItemList[6].mBtnInfo.Node);
        game.Tap(flags.mBtnMgrList[1].Node);
        game.Tap(flags.mMgrFlagCellCompsItemList[4].mBtnInfo.Node);
        game.Tap(flags.mBtnOk.Node);
        game.Wait(0.5);
        game.Tap(create.mInputName.Node);
        Input.Type("Copper Kettle");
        game.Tap(create.mBtnAutoReview.Node);
        game.Save("founding");
        var hall = game.Open<UIGuildDetail>(create.mBtnGemCreate.Node).Comps;
        game.Wait(1.5);
        game.Save("founded");
        var data = GuildService.Inst.Data!;
        // What is longer than a name may be can't be typed.
        Assert.Equal(("Copper Kettl", 0), (data.GuildInfoData.Name, data.GuildInfoData.AutoAgreeAdd));
        game.Tap(hall.mGuildWelcomeCompsWelcome.mBtnGo.Node);
        game.Wait(0.3);

        var members = game.Open<UIGuildDetailMgr>(hall.mBtnMgr.Node).Comps;
        game.Open<UICommGet>(members.mBtnFreeBuild.Node);
        game.Save("built");
        game.Wait(1);
        game.TapAnywhere();
        game.Until(() => UniWindowHelper.GetWindow<UICommGet>() is not { IsOpen: true }, "the end of the rewards");
        // Minutes of a whole game are long.
        var guilds = game.World.Guilds(23);
        guilds.Of(DataMgr.Inst.Data.UId)!.NextSeeker = game.World.Clock.Now + 2;
        guilds.Reconsider();
        game.Until(() => members.mRedPointCompsMgr.Root.ActiveSelf, "an applicant");
        var review = game.Open<UIGuildMgr>(members.mBtnMgr.Node).Comps;
        game.Save("applicant");
        game.Tap(review.mLVSRectRanks.CellOf(0)!.FindDeep("Yes")!);
        game.Until(() => GuildService.Inst.Data!.GuildRoleDatas.Count == 2, "the second member");
        game.Wait(0.5);
        game.Save("member");
        Assert.Empty(GuildService.Inst.Data!.ReviewList);
        Assert.Empty(game.Errors);
    }
}
