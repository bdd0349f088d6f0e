using Buf;
using Cfg;
using Halvost.Engine;
using Halvost.Game;

namespace Halvost.Tests.Data;

public class LoginTests
{
    [Fact]
    public void ALoginReplacesTheServersStateAndKeepsTheDevices()
    {
        var world = new SmallWorld();
        var store = world.Store;
        ServicesMgr.Inst.OnServerLoginSuccess(SmallWorld.Player());
        store.SetPlayMusic(0);
        store.Data.RelicData.UsingRelicIds[3] = 0;
        AdRewardEvent.SendEventMessage(AdType.Trait);
        Assert.Equal(("Ada", 1), (store.Data.NickName, store.Data.MainStageId));

        var next = SmallWorld.Player();
        next.PlayerData.BaseData.NickName = "Bea";
        ServicesMgr.Inst.OnServerLoginSuccess(next);
        Assert.Equal(("Bea", false, 1), (store.Data.NickName, store.IsPlayMusic, store.Data.AdData.AllSeeAdCnt));
        ServicesMgr.Inst.OnServerLoginSuccess(SmallWorld.Player(8));
        Assert.Equal((true, 0), (store.IsPlayMusic, store.Data.AdData.AllSeeAdCnt));
        Assert.Empty(world.Errors);
    }

    [Fact]
    public void AnEmptySnapshotIsAValidOne()
    {
        var world = new SmallWorld();
        ServicesMgr.Inst.OnServerLoginSuccess(new S2CServerLogin { PlayerData = new() { BaseData = new() { PlayerUid = 1 } } });
        Assert.Empty(world.Errors);
        Assert.Null(GuildService.Inst.Data);
        Assert.Empty(world.Store.GetUserInfo().SkillIds);
        Assert.Equal("100", world.Store.GetPlayerBattleData().Stats[(int)StatsType.ATK]);
    }
}
