namespace Cfg.Global;

[Table]
public sealed partial record CfgService : TableRecordBase
{
    public int Id { get; init; }
    [Text] public int Name { get; init; }
}
