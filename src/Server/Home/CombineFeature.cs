namespace Halvost.Server;

/// <summary>The merge boards.</summary>
sealed class CombineFeature : Feature
{
    const int freeCells = 5, lockedCells = 10;
    const int locked = -1, nothing = -1;

    public override void Create(Player player)
    {
        var data = player.Data.CombineData = new CombineData();
        var initial = TableMgr.Tables.TbInitial.Data.InitialEquipments;
        foreach (var type in Enum.GetValues<EquipmentType>())
        {
            data.Chests[(int)type] = new() { Level = 1 };
            var packet = data.Packets[(int)type] = new() { UsingIndex = nothing };
            packet.Cells.Add(Enumerable.Repeat(0, freeCells));
            packet.Cells.Add(Enumerable.Repeat(locked, lockedCells));
            if (initial.TryGetValue(type, out var level) && level > 0) (packet.Cells[0], packet.UsingIndex) = (level, 0);
        }
    }

    /// <summary>A client that comes back takes the board over as it is here. One that plays on keeps its own.</summary>
    public override void Refresh(Player player)
    {
        if (player.Link is not { IsReady: true, IsClosed: false }) new Boards(player, new()).Save(takenOver: true);
    }
}
