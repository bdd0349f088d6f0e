namespace Cfg.Relic;

public sealed partial class TbRelicEnhance
{
    PairIndex<RelicClass, CfgRelicEnhance> byClass = null!;

    /// <param name="level">The level that the step leads to.</param>
    public CfgRelicEnhance? Get(RelicClass type, int level) => byClass[type, level];

    partial void OnLoaded() => byClass = new(DataList, row => (row.Class, row.Level));
}
