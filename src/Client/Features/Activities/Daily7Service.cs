using Buf;
using Cfg;

namespace Halvost.Game;

/// <summary>The sign-in of the first seven days.</summary>
[Service(270)]
public sealed partial class Daily7Service : Service<Daily7Service>
{
    public Daily7Data Data { get; private set; } = new();

    public override void Init(S2CServerLogin login) => Data = login.Daily7Data ?? new();

    /// <summary>There is a day left, and today's gift has not been taken.</summary>
    public bool IsShowDaily7() => !SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.Daily7)
        && Data.ReceiveDate.Count < TableMgr.Tables.TbCommon.Data.Daily7.Count && !Data.ReceiveDate.Any(TimeHelper.IsToday);
}
