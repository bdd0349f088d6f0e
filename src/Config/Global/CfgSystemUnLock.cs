namespace Cfg.Global;

[Table]
public sealed partial record CfgSystemUnLock : TableRecordBase
{
    public int Id { get; init; }
    public SystemUnLockType Type { get; init; }
    [Text] public int SystemName { get; init; }
    public int StageId { get; init; }
    public int OpenDay { get; init; }
    public bool Invalid { get; init; }
}
