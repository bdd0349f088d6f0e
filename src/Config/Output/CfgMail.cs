namespace Cfg.Output;

/// <summary>A letter of the system, for the server.</summary>
[Table]
public sealed partial record CfgMail : TableRecordBase
{
    public int Id { get; init; }
    public MailType MailType { get; init; }
    public SystemUnLockType Condition { get; init; }
    public int SendType { get; init; }
    public int SaveTime { get; init; }
    [Text] public int Title { get; init; }
    [Text] public int Content { get; init; }
    public List<Item> Rewards { get; init; } = [];
}
