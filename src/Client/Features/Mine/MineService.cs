namespace Halvost.Game;

/// <summary>What a dig has done and brought.</summary>
/// <param name="Top">Number of the row that was the board's first, from 1.</param>
public sealed record MineTurn(MineDig Dig, int Top, IReadOnlyList<DeltaProps> Drops);

/// <summary>
/// The mine's board and its tasks of the day. Whatever the server answers is in the record at once, whether anybody
/// looks or not; who shows the mine plays what the dig has done.
/// </summary>
[Service(320)]
public sealed partial class MineService : Service<MineService>
{
    public TileMapData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Hear<S2CMsgMineAssignmentUpdate>(OnS2CMsgMineAssignmentUpdate);
        DataMgr.Inst.InitMine();
        Take(login.TileMapData);
    }

    public override void NewDay(S2CServerLogin today)
    {
        if (today.TileMapData is null) return;
        Take(today.TileMapData);
        AssignmentMineDailyChange.SendEventMessage();
    }

    void Take(TileMapData? data)
    {
        Data = data ?? new();
        MineDataChange.SendEventMessage();
    }

    void OnS2CMsgMineAssignmentUpdate(S2CMsgMineAssignmentUpdate update)
    {
        foreach (var (task, count) in update.AssignmentStatus) Data.DailyProgressMap[task] = count;
        OnTasks();
    }

    static void OnTasks()
    {
        AssignmentMineDailyChange.SendEventMessage();
        DataMgr.Inst.RefAssignmentMineDailyRedPoint();
    }

    /// <summary>Digs with a tool. Null when the server has refused it, and said why.</summary>
    public async Task<MineTurn?> RequestTileMapPropCost(int id, int x, int y)
    {
        MineTurn? turn = null;
        await Ask<S2CTileMapPropCost>(new C2STileMapPropCost { Id = id, X = x, Y = y }, reply => turn = Apply(reply.Row, reply.LineTiles, reply.DropDatas,
            rows => MineBoard.Dig(Data, TableMgr.Tables.TbProps.Get(id).Type, x, y, rows)), quiet: true, tells: true);
        return turn;
    }

    /// <summary>A step of the machine.</summary>
    public async Task<MineTurn?> RequestTileMapAutoWork(int id)
    {
        MineTurn? turn = null;
        await Ask<S2CTileMapAutoWork>(new C2STileMapAutoWork { Id = id }, reply => turn = Apply(reply.Row, reply.LineTiles, reply.DropDatas,
            rows => MineBoard.ClearRow(Data, rows)), quiet: true, tells: true);
        return turn;
    }

    /// <param name="depth">0 when a login in between has brought the dug board already.</param>
    MineTurn Apply(int depth, RepeatedField<LineTileData> rows, RepeatedField<DeltaProps> drops, Func<Func<int, IEnumerable<LineTileData>>, MineDig> dig)
    {
        if (depth == 0) return new(new([], [], []), Data.Row, []);
        var turn = new MineTurn(dig(_ => rows), Data.Row - rows.Count, drops);
        if (rows.Count > 0) RankingScoreHandleEvent.Final(RankActivity.ProgressMineDepth, (ulong)DataMgr.Inst.GetMineDepth());
        return turn;
    }

    /// <summary>Fetches the pickaxes that have come back.</summary>
    public Task<Result<S2CTileMapRestorePickaxe>> RequestTileMapRestorePickaxe() =>
        Ask<S2CTileMapRestorePickaxe>(new C2STileMapRestorePickaxe(), reply => Data.RecoveryTime = reply.RecoveryTime, quiet: true, tells: true);

    public Task<Result<S2CTileMapReceiveDaily>> RequestTileMapReceiveDaily(params IEnumerable<int> ids) =>
        Ask<S2CTileMapReceiveDaily>(new C2STileMapReceiveDaily { Id = { ids } }, reply =>
        {
            Data.DailyReceiveIds.Clear();
            Data.DailyReceiveIds.Add(reply.ReceiveIds);
            OnTasks();
        });
}
