namespace Cfg;

/// <summary>How something is opened, besides what must be open before.</summary>
[Value]
public sealed partial record LockCfg : TableRecordBase
{
    /// <summary>Of the same table; 0 for none.</summary>
    public int FrontId { get; init; }
    public LockType LockType { get; init; }
    /// <summary>The ad's id for Ad, the shop item's for Pay and Package.</summary>
    public List<int> LockParams { get; init; } = [];
}
