namespace Halvost.Game;

/// <summary>The flying chest. It is no part of the snapshot: the first request brings its record.</summary>
[Service(520)]
public sealed partial class FlyChestService : Service<FlyChestService>
{
    /// <summary>From when the next one may fly, and how many were taken on its day.</summary>
    public FlyChestData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login) { }

    public override void NewDay(S2CServerLogin today)
    {
        if (!SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.FlyChest)) RequestGenChest().Forget();
    }

    public Task<Result<S2CGenFlyChest>> RequestGenChest() =>
        Ask<S2CGenFlyChest>(new C2SGenFlyChest(), reply => Data = reply.FlyChestData ?? new(), quiet: true);

    public Task<Result<S2CReceiveFlyChest>> RequestReceiveChest() =>
        Ask<S2CReceiveFlyChest>(new C2SReceiveFlyChest(), reply => Data = reply.FlyChestData ?? new());
}
