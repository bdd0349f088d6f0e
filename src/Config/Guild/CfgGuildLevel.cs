namespace Cfg.Guild;

[Table]
public sealed partial record CfgGuildLevel : TableRecordBase
{
    public int Level { get; init; }
    public int Exp { get; init; }
    public List<StatsAdd> Buff { get; init; } = [];
    public List<StatsAdd> VipBuff { get; init; } = [];
}
