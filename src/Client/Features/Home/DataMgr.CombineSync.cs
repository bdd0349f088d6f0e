namespace Halvost.Game;

/// <summary>The board as it stood when a request left, to be compared with the server's answer.</summary>
public sealed class SentBoard
{
    internal int Serial { get; init; }
    internal CombineData Data { get; init; } = new();
    internal IReadOnlyList<CombineOperate> Steps { get; init; } = [];
}

public sealed partial class DataMgr
{
    // Rises with every board that comes from the server: what was sent before it says nothing about the new one.
    int boardSerial;
    int boardOwner;

    /// <summary>Requests that were not answered yet, oldest first.</summary>
    readonly List<SentBoard> sentBoards = [];

    public void InitCombineStats(CombineData data)
    {
        // Steps that were not sent survive a lost connection, not another player.
        if (boardOwner != Data.UId) ForgetSteps();
        boardOwner = Data.UId;
        // Nobody knows which of the requests on their way the server has seen before the connection was lost. It will
        // come to the same board as the player, who goes on with his own.
        if (sentBoards.Count > 0)
        {
            // But the server has put the best piece on for who comes back, and its next answer brings that.
            boardSerial++;
            TakeBoards(sentBoards[^1].Data);
        }
        else SyncCombineData(data);
        Hear<CombineBuyEquipmentEvent>(OnCombineBuy);
        Hear<CombineDropEvent>(OnCombineDrop);
        Hear<CombineDrop2EquipmentEvent>(OnCombineDrop2Equipment);
        Hear<TryAutoUsingEquipment>(OnTryAutoUsing);
        Hear<CombineUnlockGridEvent>(OnCombineUnlock);
    }

    /// <summary>What the server has not answered yet was never done, and nothing is still to be shown.</summary>
    internal void ForgetSteps()
    {
        untold.Clear();
        CombineOperates.Clear();
        sentBoards.Clear();
        Battle.BattleRecordMgr.Inst.ClearRecords(Battle.BattleRecordMgr.RecordType.MainLine);
    }

    void OnCombineBuy(CombineBuyEquipmentEvent e) => BuyEquipment(e.Type);
    void OnCombineDrop(CombineDropEvent e) => CombineGrid(e.Type, e.DragginIndex, e.TargetIndex);
    void OnCombineDrop2Equipment(CombineDrop2EquipmentEvent e) => Drop2Equipment(e.Type, e.GridIndex);
    void OnTryAutoUsing(TryAutoUsingEquipment e) => TryAutoEquip(e.Type, e.Index);
    void OnCombineUnlock(CombineUnlockGridEvent e) => UnlockGrid(e.Type, e.Index);

    /// <summary>
    /// Takes the server's board over. Steps that it has not answered are taken again on it, so that the player sees what
    /// it will answer next; one that no longer applies is forgotten.
    /// </summary>
    public void SyncCombineData(CombineData data)
    {
        boardSerial++;
        TakeBoards(data, sentBoards);
    }

    /// <param name="later">Requests whose steps are not in the data yet.</param>
    void TakeBoards(CombineData data, params IEnumerable<SentBoard> later)
    {
        Data.Boards.Clear();
        Data.Equipments.Clear();
        foreach (var type in Enum.GetValues<EquipmentType>())
        {
            if (!data.Chests.ContainsKey((int)type) && !data.Packets.ContainsKey((int)type)) continue;
            var board = Data.Boards[type] = new(type);
            board.Read(data);
        }
        foreach (var request in later)
            foreach (var step in request.Steps) BoardOf((EquipmentType)step.Type)?.Apply(step, unlimited, out _);
        CombineOperates.RemoveAll(step => BoardOf((EquipmentType)step.Type) is not { } board || !board.Apply(step, unlimited, out _));
        foreach (var (type, board) in Data.Boards)
        {
            Data.Equipments[type] = board.UsingLevel;
            // The worn piece may have been merged away on the board that the server still has.
            if (board.FindBest() is var best && best != board.UsingIndex && board.UsingLevel == 0 && board.Equip(best).Done)
            {
                Record(type, CombineOp.Equip, best);
                Data.Equipments[type] = board.UsingLevel;
            }
        }
        RefreshCombineBaseStats();
        CombineStageSyncEvent.SendEventMessage();
    }

    // The gold was there when the step was taken, and the server looks at it again.
    static readonly BigInteger unlimited = CombineBoard.NoPrice - 1;

    /// <summary>Moves the pending steps into the request.</summary>
    public void SetCombineVerifyData(C2SMainStageUpdate request)
    {
        request.Operates.Add(CombineOperates);
        CombineOperates.Clear();
    }

    /// <param name="request">The one that takes the steps along; tell of its answer with <see cref="CombineAnswered"/>.</param>
    public SentBoard RecorCombineTmpData(C2SMainStageUpdate? request = null)
    {
        var sent = new SentBoard { Serial = boardSerial, Steps = request is null ? [] : [.. request.Operates] };
        foreach (var board in Data.Boards.Values) board.Write(sent.Data);
        if (request is not null) sentBoards.Add(sent);
        return sent;
    }

    public void CombineAnswered(SentBoard sent) => sentBoards.Remove(sent);

    /// <summary>Whether the server came to the board that the client had when it asked. Differences are logged.</summary>
    public bool IsCombineGridItemsDictCorrect(CombineData data, SentBoard sent)
    {
        if (sent.Serial != boardSerial) return false;
        var isCorrect = true;
        foreach (var (type, chest) in data.Chests)
        {
            var mine = sent.Data.Chests.TryGetValue(type, out var c) ? c : new();
            if (chest.Equals(mine)) continue;
            Log.Error($"Chest: {(EquipmentType)type} {(mine.Level, mine.Exp)} {chest.Level} {chest.Exp}");
            isCorrect = false;
        }
        foreach (var (type, packet) in data.Packets)
        {
            var mine = sent.Data.Packets.TryGetValue(type, out var p) ? p : new();
            if (packet.Equals(mine)) continue;
            for (var i = 0; i < packet.Cells.Count; i++)
                if (i >= mine.Cells.Count || mine.Cells[i] != packet.Cells[i])
                    Log.Error($"Cells: {(EquipmentType)type} {i} {(i < mine.Cells.Count ? mine.Cells[i] : 0)} {packet.Cells[i]}");
            if (mine.UsingIndex != packet.UsingIndex) Log.Error($"Using: {(EquipmentType)type} {mine.UsingIndex} {packet.UsingIndex}");
            isCorrect = false;
        }
        return isCorrect;
    }
}
