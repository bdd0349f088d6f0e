using Halvost.Content.Tables;
using Halvost.Tests.Net;

namespace Halvost.Tests.Home;

/// <summary>Portraits, frames and titles, between the game and its world.</summary>
public sealed class DecorationTests
{
    static int Id(PropsType type, int number) => TableMgr.Tables.TbProps.OfType(type)[number - 1].Id;

    [Fact]
    public void APortraitComesWithItsHeroAndOnlyWhatIsOwnedIsWorn()
    {
        using var online = new Online(tables: new TableBuilder(WorldTests.ContentFolder()).Rows);
        online.Enter(23);
        var (mira, bram) = (Id(PropsType.Head, 2), Id(PropsType.Head, 5));
        Assert.Equal((true, false), (DataMgr.Inst.IsPlayerDecoOwned(Id(PropsType.Head, 1)), DataMgr.Inst.IsPlayerDecoOwned(mira)));
        Task<Result<S2CChangeUsingPlayerDeco>> Wear(int head, int frame = 0) => UserService.Inst.RequestChangePlayerDeco(head, frame, 0);
        Assert.False(online.Until(Wear(mira)).Ok);

        online.World.Do(online.Player, call => call.Player.Data.RoleData.RolesDetail[2] = new() { Id = 2, Level = 1 });
        online.Until(() => DataMgr.Inst.IsPlayerDecoOwned(mira));
        Assert.Equal([mira], DataMgr.Inst.NewPlayerDecos);
        Assert.True(online.Until(Wear(mira)).Ok);
        // A portrait is no frame, and a refusal leaves all as it was.
        Assert.False(online.Until(Wear(Id(PropsType.Head, 1), mira)).Ok);
        Assert.Equal((mira, 0, mira), (DataMgr.Inst.GetUsingHead(), DataMgr.Inst.GetUsingHeadBox(), online.Player.Data.PlayerData.BaseData.HeadId));

        // Whoever had the hero before there were portraits finds his at the next login.
        online.Player.Data.RoleData.RolesDetail[5] = new() { Id = 5, Level = 1 };
        online.Enter(23);
        Assert.True(DataMgr.Inst.IsPlayerDecoOwned(bram));
    }
}
