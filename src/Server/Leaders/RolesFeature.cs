using Buf;
using Cfg;

namespace Halvost.Server;

/// <summary>Leaders, their mastery and their traits.</summary>
sealed class RolesFeature : Feature
{
    public override void Create(Player player)
    {
        player.Data.MasteryData = new();
        player.Data.TraitData = new();
        player.Data.RoleData = new();
        if (TableMgr.Tables.TbLeader.DataList.FirstOrDefault() is not { } first) return;
        player.Data.RoleData.UsingRoleId = player.Data.PlayerData.BaseData.LeaderId = first.Id;
        player.Data.RoleData.RolesDetail[first.Id] = new() { Id = first.Id, Level = 1 };
    }
}
