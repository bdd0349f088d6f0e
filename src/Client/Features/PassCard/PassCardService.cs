using Buf;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>The pass of the season.</summary>
[Service(340)]
public sealed partial class PassCardService : Service<PassCardService>
{
    public PassCardData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.PassCardData ?? new();
    }

    public override void NewDay(S2CServerLogin today)
    {
        Data = today.PassCardData ?? new();
        PassCardDataChangeEvent.SendEventMessage();
    }
}
