namespace Halvost.Game;

/// <summary>The sign-in of the first seven days.</summary>
[Service(270)]
public sealed partial class Daily7Service : Service<Daily7Service>
{
    public Daily7Data Data { get; private set; } = new();

    public override void Init(S2CServerLogin login) => Data = login.Daily7Data ?? new();

    public int GetSignCnt() => Data.ReceiveDate.Count;

    /// <summary>There is a day left, and today's gift has not been taken.</summary>
    public bool IsShowDaily7() => !SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.Daily7)
        && GetSignCnt() < TableMgr.Tables.TbCommon.Data.Daily7.Count && !Data.ReceiveDate.Any(TimeHelper.IsToday);

    public Task<Result<S2CReceiveDaily7>> RequestReceiveDaily7() => Ask<S2CReceiveDaily7>(new C2SReceiveDaily7(), reply =>
    {
        Data.ReceiveDate.Clear();
        Data.ReceiveDate.Add(reply.ReceiveDate);
    }, tells: true);
}
