namespace Halvost.Server;

/// <summary>Opens the game's systems one after the other.</summary>
sealed class UnlockingFeature : Feature
{
    // After what conditions read, before what depends on an open system.
    public override int Order => 20;

    public override void Refresh(Player player) => Open(player);

    public override void After(Call call, Player player)
    {
        if (Open(player) is { UnlockedSystems.Count: > 0 } opened) call.PushAfter(new S2CMsgSystemUnlocked { SystemUnlockData = opened }, player);
    }

    static SystemUnlockData Open(Player player)
    {
        var (known, opened) = (player.Data.SystemUnlockData.UnlockedSystems, new SystemUnlockData());
        var passed = player.Data.StageData.MaxPassedStageIds.GetValueOrDefault((int)StageType.Main);
        var day = (int)player.World.DayOf(player.ServerId, player.Now);
        foreach (var rule in TableMgr.Tables.TbSystemUnLock.DataList)
            if (Unlocking.IsReached(rule, passed, day) && !known.Contains((int)rule.Type))
            {
                known.Add((int)rule.Type);
                opened.UnlockedSystems.Add((int)rule.Type);
            }
        return opened;
    }
}
