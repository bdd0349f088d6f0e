namespace Cfg.Guild;

/// <summary>A guild level.</summary>
[Table]
public sealed partial record CfgGuildLevel : TableRecordBase
{
    public int Level { get; init; }
    /// <summary>To the next level.</summary>
    public int Exp { get; init; }
    public List<StatsAdd> Buff { get; init; } = [];
    public List<StatsAdd> VipBuff { get; init; } = [];
}
