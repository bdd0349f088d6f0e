namespace Halvost.Server;

/// <summary>A player's merge boards while his steps are replayed.</summary>
sealed class Boards
{
    readonly Player player;
    readonly Receipt receipt;
    readonly Dictionary<int, CombineBoard> boards = [];

    /// <param name="receipt">Takes what steps cost.</param>
    public Boards(Player player, Receipt receipt)
    {
        (this.player, this.receipt) = (player, receipt);
        foreach (var type in player.Data.CombineData.Packets.Keys)
        {
            var board = boards[type] = new CombineBoard((EquipmentType)type);
            board.Read(player.Data.CombineData);
            if (player.Own.Worn.TryGetValue(type, out var level)) board.UsingLevel = level;
        }
    }

    /// <summary>Takes one step, and pays for it. False: it does not apply to the board as it is.</summary>
    public bool Step(CombineOperate step)
    {
        if (!boards.TryGetValue(step.Type, out var board)) return false;
        var gold = player.Bag.Count(PropsType.Gold);
        if (!board.Apply(step, gold, out var cost)) return false;
        receipt.Add(player.Bag.Pay(PropsType.Gold, cost));
        player.Own.Worn[step.Type] = board.UsingLevel;
        if (step.OpType == CombineOp.OpenChest) player.Did(TaskActionType.EquipmentSummon, kind: step.Type);
        else if (step.OpType == CombineOp.Combine) player.Did(TaskActionType.EquipmentMerge, kind: step.Type);
        return true;
    }

    /// <param name="takenOver">The client will put this board in the place of its own.</param>
    public void Save(bool takenOver)
    {
        foreach (var (type, board) in boards)
        {
            if (takenOver) board.WearBest();
            board.Write(player.Data.CombineData);
            player.Own.Worn[type] = board.UsingLevel;
        }
    }
}

public sealed partial class Memory
{
    /// <summary>Level of the worn piece by equipment type. The cell it came from may hold something else by now.</summary>
    public Dictionary<int, int> Worn { get; set; } = [];
}
