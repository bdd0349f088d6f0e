namespace Halvost.Server;

/// <summary>What the world remembers of a player's duels. His score is among his <see cref="Contests"/>.</summary>
public sealed class ArenaMemory
{
    /// <summary>Until when attacks on him have been worked out; 0 before the arena opens for him.</summary>
    public long Until { get; set; }

    /// <summary>The oldest first.</summary>
    public List<ArenaFight> Log { get; set; } = [];

    /// <summary>Lines of moments that the clock has yet to reach.</summary>
    public List<Kept<ArenaFight>> Later { get; set; } = [];

    /// <summary>How he stood before the last date began, and its attacks.</summary>
    public ArenaEvening? Evening { get; set; }

    /// <summary>Those offered to him by chance, until they are drawn anew.</summary>
    public List<ArenaRival> Rivals { get; set; } = [];
    /// <summary>The season in which they were drawn, by its first second.</summary>
    public long RivalsOf { get; set; }

    /// <summary>The best of the league, and his own score, as he was told last.</summary>
    public List<ArenaRival> Best { get; set; } = [];
    public int ToldScore { get; set; }

    /// <summary>The duel that is being fought.</summary>
    public ArenaStart? Duel { get; set; }

    /// <summary>Of his own duels, ever.</summary>
    public int Wins { get; set; }

    /// <summary>The season of his last own duel, by its first second.</summary>
    public long LastFought { get; set; }

    public bool HadFirstTickets { get; set; }
    /// <summary>A day has begun, and its tickets are due.</summary>
    public bool HasNewDay { get; set; }
}

/// <summary>Somebody who may be challenged.</summary>
/// <param name="Score">As the player was told.</param>
public sealed record ArenaRival(int Uid, int Score);

/// <summary>A line of the log.</summary>
/// <param name="Score">Of the opponent, before the duel.</param>
/// <param name="Change">Of the player's own score.</param>
/// <param name="IsDone">Nothing is left to avenge.</param>
public sealed record ArenaFight(string Id, int Uid, long Time, int Score, int Change, bool IsDone);

/// <param name="Until">Of the attacks that were worked out.</param>
/// <param name="Season">Its first second.</param>
/// <param name="Score">With what he has won or lost in his own duels since.</param>
public sealed record ArenaEvening(long Until, long Season, int Score);

/// <param name="Ticket">An item type.</param>
/// <param name="LeaderId">The opponent's.</param>
/// <param name="Revenge">The line of the log that it is to avenge, or empty.</param>
public sealed record ArenaStart(int Uid, int Ticket, long Time, int OwnScore, int Score, int LeaderId, string Revenge);

public sealed partial class Memory
{
    public ArenaMemory Arena { get; set; } = new();
}
