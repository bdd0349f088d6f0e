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

    public async Task<Result<S2CUsingRoleUpdate>> RequestChangeUsingRole(int roleId)
    {
        var result = await Ask<S2CUsingRoleUpdate>(new C2SUsingRoleUpdate { UsingRoleId = roleId }, _ => RoleData.UsingRoleId = roleId);
        if (!result.Ok) return result;
        DataMgr.Inst.RefreshLeaderOwnEffectStats();
        UsingLeaderChangeEvent.SendEventMessage(roleId, DataMgr.Inst.GetLeaderUsingSkin(roleId));
        return result;
    }

    /// <summary>Raises a leader by that many levels at once.</summary>
    public Task<Result<S2CRoleUpgrade>> RequestRoleUpgrade(int roleId, int upgradeLevel) =>
        Ask<S2CRoleUpgrade>(new C2SRoleUpgrade { Id = roleId, AddLevel = upgradeLevel }, reply => Raise(roleId, reply.RoleDetail), quiet: true);

    /// <summary>One more star. The point that it brings comes by itself.</summary>
    public Task<Result<S2CRoleBreakthrough>> RequestRoleBreakthrough(int roleId) =>
        Ask<S2CRoleBreakthrough>(new C2SRoleBreakthrough { Id = roleId }, reply => Raise(roleId, reply.RoleDetail));

    void Raise(int roleId, RoleDetail detail)
    {
        RoleData.RolesDetail[roleId] = detail;
        if (roleId == RoleData.UsingRoleId) DataMgr.Inst.RefreshLeaderOwnEffectStats();
    }

    /// <summary>An outfit for its shards.</summary>
    public Task<Result<S2CRoleExchangeSkin>> RequestExchangeRoleSkin(int roleId, int skinId) =>
        Ask<S2CRoleExchangeSkin>(new C2SRoleExchangeSkin { Id = roleId, SkinId = skinId });

    /// <param name="skinId">0 for the leader's own look.</param>
    public Task<Result<S2CRoleSwitchSkin>> RequestChangeRoleUsingSkin(int roleId, int skinId) =>
        Ask<S2CRoleSwitchSkin>(new C2SRoleSwitchSkin { Id = roleId, SkinId = skinId }, reply => RoleData.RolesDetail[roleId] = reply.RoleDetail);
}
