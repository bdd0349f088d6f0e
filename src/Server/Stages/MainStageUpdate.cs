namespace Halvost.Server;

/// <summary>
/// The main line reports: what the battle did, and every step of the merge boards since the last report. Both are
/// replayed in the order of their frames, because a kill may have paid for the next chest.
/// </summary>
sealed class MainStageUpdate : Handler<C2SMainStageUpdate, S2CMainStageUpdate>
{
    protected override S2CMainStageUpdate Answer(Call call, C2SMainStageUpdate request)
    {
        var (player, verify) = (call.Player, request.VerifyData);
        Call.Require(verify is { StageType: 0 }, reason: "no report of the main line");
        var receipt = new Receipt();
        var (boards, line) = (new Boards(player, receipt), new MainLine(player, receipt));
        var kills = MainLine.Kills(verify.Records);
        var (next, allApply) = (0, true);
        foreach (var step in request.Operates)
        {
            for (; next < kills.Count && kills[next].Frame <= step.Frame; next++) line.Kill(kills[next].Index);
            if (!boards.Step(step)) allApply = false;
            else if (step.OpType == CombineOp.Equip) line.StatsChanged();
        }
        for (; next < kills.Count; next++) line.Kill(kills[next].Index);
        var drops = line.Move(verify, call.World.Random);
        boards.Save(takenOver: !allApply || verify.VerifyType == StageVerifyType.StageVerifySwitch);

        var reply = new S2CMainStageUpdate { CombineData = player.Data.CombineData, StageData = player.Data.StageData, DeltaDatas = { receipt.Changes } };
        foreach (var (id, amount) in drops) reply.BossDrops.Add(player.Bag.Add(id, amount).Gains);
        return reply;
    }

    // The client compares the board with its own of that moment; the next answer is newer.
    public override bool KeepsRecords => true;

    // The snapshot has all items already. The boss's drops stay, to be seen, and are made up for.
    protected override S2CMainStageUpdate Repeated(Player player, S2CMainStageUpdate reply)
    {
        reply.DeltaDatas.Clear();
        return reply;
    }
}
