namespace Halvost.Server;

/// <summary>What skills, pets and magic gear have in common: slots to use them in, and copies that raise them.</summary>
static class Loadouts
{
    /// <summary>Fills the slots anew: each open one with something that is owned and stands nowhere else, or with nothing.</summary>
    public static void Use(Player player, SystemUnLockType system, RepeatedField<int> slots, int open, MapField<int, int> levels, RepeatedField<int> wanted)
    {
        RequireOpen(player, system);
        Call.Require(wanted.Count == slots.Count, reason: $"{wanted.Count} slots");
        for (var slot = 0; slot < wanted.Count; slot++)
        {
            var id = wanted[slot];
            if (id == 0) continue;
            Call.Require(slot < open, reason: $"slot {slot} is locked");
            Call.Require(levels.ContainsKey(id), reason: $"{id} is not owned");
            Call.Require(wanted.IndexOf(id) == slot, reason: $"{id} is used twice");
        }
        slots.Clear();
        slots.Add(wanted);
    }

    /// <summary>Raises one by a level, or with 0 all of them as far as their copies go.</summary>
    /// <returns>The new levels, and what they cost.</returns>
    public static (Dictionary<int, int> Risen, Receipt Paid) Upgrade(Player player, SystemUnLockType system, PropsType kind, MapField<int, int> levels, Func<CfgShardsUpgrade, int> costOf, int id)
    {
        RequireOpen(player, system);
        var (risen, paid) = (new Dictionary<int, int>(), new Receipt());
        if (id == 0)
        {
            foreach (var each in levels.Keys.ToArray())
                while (Rise(each)) risen[each] = levels[each];
            return (risen, paid);
        }
        Call.Require(levels.ContainsKey(id), reason: $"{id} is not owned");
        Call.Require(Rise(id), ErrorCode.PropsNotEnough);
        risen[id] = levels[id];
        return (risen, paid);

        bool Rise(int which)
        {
            if (TableMgr.Tables.TbProps.Get(kind, which) is not { } item || TableMgr.Tables.TbShardsUpgrade.GetByLevel(levels[which]) is not { } step) return false;
            var cost = costOf(step);
            if (cost <= 0 || player.Bag.Count(item.Id) < cost) return false;
            paid.Add(player.Bag.Pay(item.Id, cost));
            levels[which]++;
            return true;
        }
    }

    /// <summary>An answer that is given again: levels may have risen further since.</summary>
    public static void Renew(MapField<int, int> answered, MapField<int, int> levels)
    {
        foreach (var id in answered.Keys.ToArray()) answered[id] = levels[id];
    }

    public static void RequireOpen(Player player, SystemUnLockType system) =>
        Call.Require(player.Data.SystemUnlockData.UnlockedSystems.Contains((int)system), reason: $"{system} is locked");
}
