namespace Halvost.Content;

sealed partial class PacingPlayer
{
    readonly PlayedBoards boards;

    // Of any kind: what drops is random, and a player has a fair share of each.
    double scrolls;

    void Open()
    {
        boards.OpenChest(gold, out var cost);
        gold -= cost;
    }

    /// <summary>Enhances what costs little beside the chests.</summary>
    void Enhance()
    {
        var place = boards.Enhance(BigInteger.Min(gold, 15 * boards.WeaponChest), price =>
        {
            if ((double)price.Num > scrolls) return false;
            scrolls -= (double)price.Num;
            return true;
        }, out var cost);
        gold -= cost;
        if (place is not null) CountStats();
    }

    bool IsOpen(SystemUnLockType system) => tables.TbSystemUnLock.GetByType(system) is { } rule && rule.StageId <= Passed.Count;

    void CountStats() => (attack, health, regeneration) = (Stat(StatsType.ATK), Stat(StatsType.HP), Stat(StatsType.HPR));

    double Stat(StatsType type)
    {
        double sum = (double)tables.TbStats.Get(type).Default, ratio = 10_000;
        foreach (var (kind, level) in boards.Worn)
            foreach (var stat in tables.TbEquipment.Get(kind, level)!.Stats)
                if (stat.Type == type) sum += (double)stat.Value;
        foreach (var (kind, places) in boards.Enhanced.TypeEnhanceData)
        {
            var steps = tables.TbEquipmentEnhance.Get((EquipmentType)kind).Stats;
            for (var place = 0; place < places.Levels.Count; place++)
                if (places.Levels[place] is > 0 and var level && steps[level - 1][place].Stats is { IsRatio: true } bonus && bonus.Type == type)
                    ratio += (double)bonus.Value;
        }
        return sum * ratio / 10_000;
    }
}
