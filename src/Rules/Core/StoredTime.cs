namespace Halvost.Rules;

public static class StoredTime
{
    /// <summary>
    /// The one rule for moments in stored records, which a clock that ran ahead may have written: what lies further ahead
    /// than it did when it was written counts from now.
    /// </summary>
    /// <param name="ahead">Seconds by which it may lie ahead; 0 for what has happened.</param>
    public static T Mend<T>(T time, long now, long ahead = 0) where T : struct, IBinaryInteger<T> =>
        long.CreateChecked(time) > now + ahead ? T.CreateChecked(now + ahead) : time;
}
