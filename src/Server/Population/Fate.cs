namespace Halvost.Server;

/// <summary>
/// Chance that is fixed from the beginning: the same question gets the same answer whenever it is asked, so what has
/// happened in somebody's absence can be worked out afterwards.
/// </summary>
readonly record struct Fate(ulong Seed)
{
    public static Fate Of(long who, long place, long time = 0) => new(Mix(Mix(Mix((ulong)who) ^ (ulong)place) ^ (ulong)time));

    /// <summary>From 0 to less than 1.</summary>
    /// <param name="question">What is to be decided.</param>
    /// <param name="turn">The how many-th time.</param>
    public double this[Question question, int turn = 0] => (Mix(Seed ^ ((ulong)question << 32 | (uint)turn)) >> 11) / (double)(1UL << 53);

    /// <summary>From 0 up to, but not including, the limit.</summary>
    public int Pick(Question question, int limit) => (int)(this[question] * limit);

    /// <summary>Waiting for something that may come at any moment.</summary>
    public double Wait(Question question, int turn, double mean) => -Math.Log(1 - this[question, turn]) * mean;

    static ulong Mix(ulong x)
    {
        x += 0x9e3779b97f4a7c15;
        x = (x ^ (x >> 30)) * 0xbf58476d1ce4e5b9;
        x = (x ^ (x >> 27)) * 0x94d049bb133111eb;
        return x ^ (x >> 31);
    }
}

enum Question
{
    ThiefComes, ThiefTurnsBack, Thief, ThiefIsCaught, Watering, Waterer, Start, Seed, Plant, Double, Stay, Pause, Diligence, Guard, Pots,
    Presence, Visit, Hours, VisitStart, VisitLength,
    Language, Emblem, Seeker, Builds, BuildTime, Generosity, Word, Wanted, Who, Leaver, Answer, Refusal, Heir, SmallTalk, Dragon
}
