using Buf;

namespace Halvost.Game;

/// <summary>Gifts of the first purchases.</summary>
[Service(410)]
public sealed partial class FirstChargeService : Service<FirstChargeService>
{
    public FirstChargeGot Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.FirstChargeGot ?? new();
    }
}
