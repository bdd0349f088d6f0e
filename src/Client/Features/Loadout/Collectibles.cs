namespace Halvost.Game;

/// <summary>Everything of a kind whose first copy makes it the player's own, and whose further copies raise it.</summary>
public abstract class Collectibles<T>(PropsType type, StatsSystem stats) where T : ICollectible
{
    public PropsType Type => type;

    /// <summary>What owning them gives.</summary>
    public StatsSystem Stats => stats;

    /// <summary>By id. Whatever has a level is owned.</summary>
    public abstract MapField<int, int> Levels { get; }

    protected abstract IEnumerable<T> All { get; }
    public abstract T Member(int id);
    protected abstract int CostOf(CfgShardsUpgrade step);

    /// <summary>One by a level, or with 0 all as far as their copies go.</summary>
    public abstract Task Upgrade(int id);

    /// <summary>Those that a page shows, in the order of the table.</summary>
    public List<T> Listed => [.. All.Where(member => member.Valid)];

    /// <summary>Where the best that the player has is listed; -1 for none.</summary>
    public int FindBest()
    {
        var (listed, best) = (Listed, -1);
        for (var i = 0; i < listed.Count; i++)
            if (IsOwned(listed[i].Id) && (best < 0 || Worth(listed[i]).CompareTo(Worth(listed[best])) > 0)) best = i;
        return best;

        (RarityType, int, int) Worth(T member) => (member.Rarity, LevelOf(member.Id), member.Id);
    }

    public bool IsOwned(int id) => Levels.ContainsKey(id);
    public int LevelOf(int id) => Levels.TryGetValue(id, out var level) ? level : 1;
    public int CopiesOf(int id) => (int)DataMgr.Inst.GetPropsNum(type, id);

    /// <summary>Copies held, and those that the next level asks for; -1 at the top.</summary>
    public (int Copies, int Need) NextLevel(int id) =>
        (CopiesOf(id), TableMgr.Tables.TbShardsUpgrade.GetByLevel(LevelOf(id)) is { } step ? CostOf(step) : -1);

    public bool CanUpgrade(int id) => NextLevel(id) is var (copies, need) && need >= 1 && copies >= need;
    public bool CanUpgradeAny => Levels.Keys.Any(CanUpgrade);

    /// <summary>What owning it adds, in ten-thousandths.</summary>
    public long OwnedEffect(int id) => Member(id).OwnedEffect.GetValue(LevelOf(id));

    /// <summary>Raises all as far as their copies go. What has risen, with its old and new level; empty when the world refused.</summary>
    public async Task<Dictionary<int, (int Old, int New)>> UpgradeAll()
    {
        var old = Levels.ToDictionary();
        await Upgrade(0);
        var risen = new Dictionary<int, (int Old, int New)>();
        foreach (var (id, level) in Levels)
            if (old.GetValueOrDefault(id) < level) risen[id] = (old.GetValueOrDefault(id), level);
        return risen;
    }
}
