using Buf;

namespace Halvost.Game;

/// <summary>The flying chest. It is no part of the snapshot: the first request brings its record.</summary>
[Service(520)]
public sealed partial class FlyChestService : Service<FlyChestService>
{
    public FlyChestData Data { get; private set; } = new();
}
