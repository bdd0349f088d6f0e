namespace Halvost.Server;

/// <summary>The other players of the world.</summary>
public sealed class Population
{
    /// <summary>Uids up to this one belong to the population.</summary>
    public const int LastUid = 10000;
}
