using Buf;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>The mine's board and its tasks of the day.</summary>
[Service(320)]
public sealed partial class MineService : Service<MineService>
{
    public TileMapData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.TileMapData ?? new();
        DataMgr.Inst.InitMine();
    }

    public override void NewDay(S2CServerLogin today)
    {
        Data = today.TileMapData ?? new();
        AssignmentMineDailyChange.SendEventMessage();
    }
}
