using Buf;

namespace Halvost.Game;

/// <summary>The player's own farm.</summary>
public sealed partial class FarmService : Singleton<FarmService>
{
    public FarmData Data { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.FarmData ?? new();
    }
}
