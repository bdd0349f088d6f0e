namespace Halvost.Rules;

/// <summary>By which damage shows (FNV-1a): no changed byte leaves it as it was. Nothing for secrets.</summary>
public static class Checksum
{
    public const ulong None = 14695981039346656037;

    /// <param name="before">Of what comes before these bytes.</param>
    public static ulong Of(ReadOnlySpan<byte> bytes, ulong before = None)
    {
        foreach (var one in bytes) before = (before ^ one) * 1099511628211;
        return before;
    }
}
