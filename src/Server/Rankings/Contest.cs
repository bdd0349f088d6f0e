namespace Halvost.Server;

/// <summary>One run of something in which the players of a server are ranked until it ends: a contest, a week, a season.</summary>
public readonly record struct Contest(RankActivity Type, long Start, long End)
{
    /// <summary>The run of that moment, when one follows the other from the first on, each as long.</summary>
    public static Contest InTurn(RankActivity type, long first, long length, long time)
    {
        var start = first + Math.Max(0, (time - first) / length) * length;
        return new(type, start, start + length);
    }
}

/// <summary>
/// Something that ranks the players of a server and ends. One class each, in its feature's folder; the world finds it by
/// itself, keeps the players' scores (<see cref="Contests"/>) and settles every run once, with the rank at its own end.
/// </summary>
public abstract class ContestKind
{
    public abstract bool Holds(RankActivity type);

    /// <summary>The runs that are on at that moment, in the order in which the game shows them.</summary>
    public abstract IEnumerable<Contest> At(World world, int serverId, long time);

    /// <summary>What must be open for a player before he is paid. His points count before.</summary>
    public abstract SystemUnLockType SystemOf(RankActivity type);

    /// <summary>What a rank brings at the end.</summary>
    public abstract IReadOnlyList<Item> Prize(RankActivity type, int rank);

    /// <summary>It stands among the player's rankings from its first moment, and not only once he has a score.</summary>
    public virtual bool IsForAll => false;

    /// <summary>Its own feature tells the players where they stand, and pays them.</summary>
    public virtual bool IsPaidElsewhere => false;

    /// <summary>What somebody who pays nothing adds to his score on that day of the server; 1 is its first.</summary>
    protected virtual double ADay(RankActivity type, double day) => 0;

    /// <summary>What a citizen has reached at that moment, however long ago. Nothing when it begins.</summary>
    public virtual BigInteger Score(Citizen citizen, Contest contest, long time) => citizen.Effort(contest, time, day => ADay(contest.Type, day));

    /// <summary>A run begins for a player.</summary>
    public virtual void Begin(Player player, Contest contest) { }

    /// <summary>The game shows this run now: where several share records, they become those of this one.</summary>
    public virtual void Show(Player player, ContestScore entry) { }

    /// <summary>A run in which he had a score has ended. His prize comes by itself; everything else that is due comes from here.</summary>
    public virtual void End(Player player, Contest contest, BigInteger score) { }

    /// <summary>It goes on after all: the clock that ended it was ahead.</summary>
    public virtual void Resume(Player player, ContestScore entry) { }
}
