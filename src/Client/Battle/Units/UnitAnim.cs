namespace Halvost.Game;

/// <summary>What a unit asks its figure to show.</summary>
public static class UnitAnim
{
    [Flags]
    public enum AnimType { None = 0, idle = 2, run = 4, die = 8, skill = 16, hit = 32, appear = 64, sleep = 128, trans = 256 }

    public static readonly IReadOnlyDictionary<AnimType, string> AnimTyp2String = Enum.GetValues<AnimType>().ToDictionary(t => t, t => t.ToString().ToLowerInvariant());
}
