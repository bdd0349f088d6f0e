using Buf;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>The lucky wheel.</summary>
[Service(70)]
public sealed partial class TurntableService : Service<TurntableService>
{
    public TurntableData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.TurntableData ?? new();
    }

    public override void NewDay(S2CServerLogin today)
    {
        Data = today.TurntableData ?? new();
        TurntableDataChangeEvent.SendEventMessage();
    }
}
