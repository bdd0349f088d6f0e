using Buf;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>The diary of the first seven days.</summary>
[Service(280)]
public sealed partial class Diary7Service : Service<Diary7Service>
{
    public Diary7Data Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.Diary7Data ?? new();
    }

    public override void NewDay(S2CServerLogin today)
    {
        Data = today.Diary7Data ?? new();
        Diary7DataChangeEvent.SendEventMessage();
    }
}
