namespace Halvost.Tests.Battle;

/// <summary>Opens chests, merges, wears the best, claims tasks, and asks for the boss when he has grown.</summary>
/// <param name="usesAuto">The game's own Auto works for him on one board after the other, and until it is open his one hand; else all boards at once.</param>
sealed class IdlePlayer(bool usesAuto = false)
{
    const double pause = 0.5, patience = 60, boardTime = 20;

    readonly List<(int First, int Second)> pairs = [];
    double wait, looping, untilBoard, untilChest, untilMerge;
    BigInteger lastPower;
    int done, board;
    Task? claim;

    public void Update(double deltaTime)
    {
        looping = Field.Battle.Data.InLoop ? looping + deltaTime : 0;
        if (usesAuto) WorkOnOne(deltaTime);
        if ((wait -= deltaTime) > 0) return;
        wait = pause;
        // He has tapped "Auto" once; each new battle is told.
        SkillAutoSwitchEvent.SendEventMessage(BattleType.MainLine, BattleCamp.Player, true);
        if (!usesAuto)
            foreach (var type in Enum.GetValues<EquipmentType>())
            {
                if (!Merge(type)) Open(type);
                WearBest(type);
            }
        // He sees that the task is done, and taps a moment later.
        var (saw, id) = (done, AssignmentService.Inst.AssignmentData.CurId);
        done = AssignmentService.Inst.GetAssignment(out _, out var isComplete, out _) && isComplete ? id : 0;
        if (done > 0 && done == saw && (claim is null || claim.IsCompleted)) claim = AssignmentService.Inst.RequestReceive();
        var power = DataMgr.Inst.GetFightPower();
        if (looping < patience || power <= lastPower) return;
        lastPower = power;
        looping = 0;
        ChallengeBossEvent.SendEventMessage();
    }

    void WorkOnOne(double deltaTime)
    {
        var types = Enum.GetValues<EquipmentType>();
        if ((untilBoard -= deltaTime) <= 0)
        {
            untilBoard = boardTime;
            do board = (board + 1) % types.Length;
            while (DataMgr.Inst.GetCombineCells(types[board]).Count == 0);
        }
        var (type, common, isAuto) = (types[board], TableMgr.Tables.TbCommon.Data, !SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.AutoMerge));
        if ((untilChest -= deltaTime) <= 0)
        {
            untilChest += isAuto ? common.AutoOpenGap : pause;
            Open(type);
        }
        if ((untilMerge -= deltaTime) > 0) return;
        untilMerge += isAuto ? common.AutoCombineGap : pause;
        Merge(type);
        WearBest(type);
    }

    bool Merge(EquipmentType type)
    {
        DataMgr.Inst.GetCoupleGridIndexs(type, pairs);
        if (pairs.Count == 0) return false;
        CombineDropEvent.SendEventMessage(type, pairs[0].First, pairs[0].Second);
        return true;
    }

    static void Open(EquipmentType type)
    {
        CombineBuyEquipmentEvent.SendEventMessage(type);
        if (DataMgr.Inst.GetGridsNextLockGrid(type) is >= 0 and var cell) CombineUnlockGridEvent.SendEventMessage(type, cell);
    }

    static void WearBest(EquipmentType type)
    {
        var cells = DataMgr.Inst.GetCombineCells(type);
        var best = 0;
        for (var i = 1; i < cells.Count; i++)
            if (cells[i] > cells[best]) best = i;
        if (cells.Count > 0 && cells[best] > DataMgr.Inst.GetUsingEquipmentLevel(type)) TryAutoUsingEquipment.SendEventMessage(type, best);
    }
}
