namespace Cfg.Global;

public sealed partial class TbSystemUnLock
{
    readonly Dictionary<SystemUnLockType, CfgSystemUnLock> byType = [];

    /// <summary>The rule of a system; a system without one is locked for ever.</summary>
    public CfgSystemUnLock? GetByType(SystemUnLockType type) => byType.GetValueOrDefault(type);

    partial void OnLoaded()
    {
        foreach (var row in DataList)
            byType.TryAdd(row.Type, row);
    }
}
