using Buf;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>The arena league.</summary>
[Service(430)]
public sealed partial class ArenaServices : Service<ArenaServices>
{
    public LeagueBaseData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.LeagueBaseData ?? new();
    }

    public override void NewDay(S2CServerLogin today)
    {
        Data = today.LeagueBaseData ?? new();
        ArenaDataChangeEvent.SendEventMessage();
    }
}
