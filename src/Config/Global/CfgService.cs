namespace Cfg.Global;

/// <summary>The name of a group of servers; groups without one are named by their numbers.</summary>
[Table]
public sealed partial record CfgService : TableRecordBase
{
    public int Id { get; init; }
    [Text] public int Name { get; init; }
}
