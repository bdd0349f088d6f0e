using Buf;
using Cfg;

namespace Halvost.Server;

/// <summary>Who the player is, and what he owns. Everything else builds on this.</summary>
sealed class ProfileFeature : Feature
{
    public override int Order => 0;

    public override void Create(Player player)
    {
        var initial = TableMgr.Tables.TbInitial.Data;
        player.Data.PlayerData = new PlayerData
        {
            ServerData = new() { ServerId = player.ServerId },
            BaseData = new() { PlayerUid = player.Uid, HeadId = initial.InitialHead.Id, Power = "0" },
            GuideData = new(),
        };
        player.Data.PropsData = new();
        player.Data.AccountSecurityData = new();
        if (initial.InitialHead.Id != 0) player.Bag.Add(initial.InitialHead.Id, 1);
        player.Bag.Add(initial.InitialResources);
    }
}
