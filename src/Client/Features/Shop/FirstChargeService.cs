using Buf;

namespace Halvost.Game;

/// <summary>Gifts of the first purchases.</summary>
public sealed partial class FirstChargeService : Singleton<FirstChargeService>
{
    public FirstChargeGot Data { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.FirstChargeGot ?? new();
    }
}
