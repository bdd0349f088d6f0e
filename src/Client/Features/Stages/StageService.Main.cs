namespace Halvost.Game;

// Reports of the main line. They carry the steps of the merge board too.
public sealed partial class StageService
{
    static List<BattleRecord> MainLineRecords => BattleRecordMgr.Inst.GetRecords(BattleRecordMgr.RecordType.MainLine);

    /// <summary>Something has happened that the server does not know.</summary>
    public bool MainStageNeedUpdate() => DataMgr.Inst.CombineOperates.Count > 0 || MainLineRecords.Count > 0;

    /// <summary>Goes back to what the server said last.</summary>
    /// <param name="synProps">Also forgets the gold that was won and spent since.</param>
    public void ResetMainLineData(bool synProps)
    {
        DataMgr.Inst.CombineOperates.Clear();
        MainLineRecords.Clear();
        DataMgr.Inst.SyncCombineData(CombineData);
        if (synProps) DataMgr.Inst.SyncPrePropsData(PrePropsDeltaType.MainLine);
    }

    /// <param name="isBoardOnly">The battle's log belongs to a dungeon and is not sent.</param>
    public async Task<(ErrorCode Error, StageData StageData, IReadOnlyList<DeltaProps> BossDrops)> RequestMainStageUpdate(
        StageVerifyType type, int stageId, int waveIndex, bool inLoop, Action<ErrorCode, StageData, IReadOnlyList<DeltaProps>>? onOver = null, bool isBoardOnly = false)
    {
        var data = DataMgr.Inst;
        var request = new C2SMainStageUpdate { VerifyData = new() { VerifyType = type, StageType = (int)StageType.Main, StageId = stageId, WaveIndex = waveIndex, InLoop = inLoop } };
        if (!isBoardOnly)
        {
            request.VerifyData.Records.Add(MainLineRecords);
            MainLineRecords.Clear();
        }
        data.SetCombineVerifyData(request);
        var (board, gold) = (data.RecorCombineTmpData(request), data.SendPrePropsData(PrePropsDeltaType.MainLine));

        var result = await NetworkMgr.Inst.Request<S2CMainStageUpdate>(request, quiet: true);
        data.CombineAnswered(board);
        IReadOnlyList<DeltaProps> drops = [];
        if (result.Ok)
        {
            var reply = result.Reply!;
            var passed = GetMaxStageId(StageType.Main, 0);
            (StageData, CombineData, drops) = (reply.StageData ?? new(), reply.CombineData ?? new(), reply.BossDrops);
            HandleDeltaEvent.Send(reply.DeltaDatas);
            HandleDropsEvent.Send(reply.BossDrops);
            if (type == StageVerifyType.StageVerifySwitch || !data.IsCombineGridItemsDictCorrect(CombineData, board)) data.SyncCombineData(CombineData);
            data.ConfirmPrePropsData(PrePropsDeltaType.MainLine, gold);
            if (GetMaxStageId(StageType.Main, 0) != passed) data.OnMoreSites();
        }
        else ResetMainLineData(synProps: true);
        onOver?.Invoke(result.Error, StageData, drops);
        return (result.Error, StageData, drops);
    }
}
