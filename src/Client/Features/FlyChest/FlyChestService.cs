using Buf;

namespace Halvost.Game;

/// <summary>The flying chest. It is no part of the snapshot: the first request brings its record.</summary>
public sealed partial class FlyChestService : Singleton<FlyChestService>
{
    public FlyChestData Data { get; private set; } = new();
}
