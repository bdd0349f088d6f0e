namespace Cfg.Output;

public sealed partial class TbAdConfig
{
    readonly Dictionary<AdType, CfgAdConfig> byType = [];

    public CfgAdConfig? GetByAdType(AdType adType) => byType.GetValueOrDefault(adType);

    partial void OnLoaded()
    {
        foreach (var row in DataList)
            byType.TryAdd(row.AdType, row);
    }
}
