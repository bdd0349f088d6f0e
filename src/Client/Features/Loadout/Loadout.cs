using Cfg.Strategy;

namespace Halvost.Game;

/// <summary>Skills or pets. Slots take some of them into the fight, where those of a family make each other stronger.</summary>
public abstract class Loadout(PropsType type, StatsSystem stats) : Collectibles<IMember>(type, stats)
{
    int[]? wanted;
    bool isAsking;

    /// <summary>By slot, 0 for an empty one.</summary>
    public abstract RepeatedField<int> Using { get; }
    public abstract int OpenSlots { get; }

    /// <summary>In the order of the table.</summary>
    public abstract IEnumerable<IFamily> Families { get; }

    /// <summary>Points of each family among these, in their order.</summary>
    public abstract IEnumerable<(IFamily Family, int Points)> FamiliesOf(IEnumerable<int> members);
    public IEnumerable<(IFamily Family, int Points)> UsedFamilies => FamiliesOf(Using);

    protected abstract Task<bool> Ask(IReadOnlyList<int> slots);
    protected abstract void Announce(int slot, int id);

    public bool IsUsing(int id) => Using.Contains(id);

    public IFamily? FamilyOf(IMember member) => Families.FirstOrDefault(family => family.Id == member.Family);

    /// <summary>Points that the owned members bring, and those of all.</summary>
    public (int Owned, int Total) PointsOf(IFamily family)
    {
        var (owned, total) = (0, 0);
        foreach (var member in family.Members.Select(Member))
        {
            total += member.Points;
            if (IsOwned(member.Id)) owned += member.Points;
        }
        return (owned, total);
    }

    // ---- slots ----

    /// <summary>The slots as the player wants them: he goes on while an answer is on its way.</summary>
    public IReadOnlyList<int> Wanted => wanted ?? (IReadOnlyList<int>)Using;

    /// <param name="id">0 empties the slot.</param>
    public void Use(int slot, int id)
    {
        int[] slots = [.. Wanted];
        slots[slot] = id;
        Use(slots);
    }

    /// <summary>Asks for these slots. Those that changed are announced, in their order.</summary>
    public void Use(IReadOnlyList<int> slots)
    {
        wanted = [.. slots];
        if (!isAsking) AskForWanted().Forget();
    }

    /// <summary>Whether some of these, which he has, would come into the slots.</summary>
    public bool BringsNew(IEnumerable<int> members) => members.Where(IsOwned).Take(OpenSlots).Any(id => !IsUsing(id));

    /// <summary>Puts the owned ones of these into the open slots; those that they leave free keep what he uses, the legendary first.</summary>
    public void UseFirst(IEnumerable<int> members)
    {
        var open = Math.Min(OpenSlots, Using.Count);
        List<int> all = [.. members.Where(IsOwned).Take(open)];
        if (all.Count == 0) return;
        var kept = Wanted.Where(id => id > 0 && !all.Contains(id)).OrderByDescending(id => Member(id).Rarity >= RarityType.Legendary).Take(open - all.Count).ToHashSet();
        all.AddRange(Wanted.Where(kept.Contains));
        Use([.. all, .. new int[Using.Count - all.Count]]);
    }

    /// <summary>One request at a time; what the player changes meanwhile follows in the next.</summary>
    async Task AskForWanted()
    {
        isAsking = true;
        try
        {
            int[] asked;
            do
            {
                asked = wanted!;
                int[] old = [.. Using];
                if (!await Ask(asked)) continue;
                for (var i = 0; i < asked.Length; i++)
                    if (i >= old.Length || old[i] != asked[i]) Announce(i, asked[i]);
            }
            while (wanted != asked);
        }
        finally
        {
            (wanted, isAsking) = (null, false);
        }
    }
}
