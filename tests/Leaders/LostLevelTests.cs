using Halvost.Tests.Net;

namespace Halvost.Tests.Leaders;

/// <summary>The connection breaks between a level-up and its answer.</summary>
public sealed class LostLevelTests
{
    [Fact]
    public void ALevelWhoseAnswerIsLostIsPaidOnce()
    {
        using var online = new Online(tables: Field.Rows());
        online.Enter();
        var (player, first) = (online.Player, TableMgr.Tables.TbLeader.DataList[0].Id);
        online.World.Do(player, call =>
        {
            call.Player.Unlock(SystemUnLockType.RoleSkill);
            player.Bag.Add(PropsType.Crystal, 100 - player.Bag.Count(PropsType.Crystal));
        });
        online.Wire.Rule = frame =>
        {
            if (frame is { Connection: 1, Id: Buf.Msg.S2CRoleUpgrade }) online.Wire.Cut();
            else online.Wire.Forward(frame);
        };
        Assert.True(online.Until(DataMgr.Inst.UpgradeLeaderLevel(first, 3)).Ok);
        online.Step(10);
        Assert.Equal(2, online.Wire.Connections);
        Assert.Equal(online.Player.Data.RoleData, RoleService.Inst.RoleData);
        foreach (var (type, count) in (ReadOnlySpan<(PropsType, int)>)[(PropsType.Crystal, 46), (PropsType.CP, 3)])
            Assert.Equal((count, count), ((int)online.Player.Bag.Count(type), (int)DataMgr.Inst.GetPropsNum(type)));
    }
}
