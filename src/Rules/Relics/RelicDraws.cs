namespace Halvost.Rules;

/// <summary>Relics are found one after the other, in the order of their table.</summary>
public static class RelicDraws
{
    /// <summary>The relic that the next draw brings; null when all are owned. Those behind a lock are not drawn.</summary>
    public static CfgRelic? Next(Func<int, bool> isOwned) =>
        TableMgr.Tables.TbRelic.DataList.Find(relic => relic is { IsLent: false, LockCfg.LockType: LockType.None } && !isOwned(relic.Id));
}
