using Buf;

namespace Halvost.Game;

/// <summary>The player's leaders. One is owned when it has a record.</summary>
[Service(210)]
public sealed partial class RoleService : Service<RoleService>
{
    public RoleData RoleData { get; set; } = new();

    public override void Init(S2CServerLogin login)
    {
        RoleData = login.RoleData ?? new();
        DataMgr.Inst.InitLeader();
    }
}
