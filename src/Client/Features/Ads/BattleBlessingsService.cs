using Buf;

namespace Halvost.Game;

/// <summary>Timed battle buffs.</summary>
public sealed partial class BattleBlessingsService : Singleton<BattleBlessingsService>
{
    public BattleBlessingData Data { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.BattleBlessingData ?? new();
    }
}
