using System.Numerics;
using Buf;
using Cfg;
using Halvost.Engine;
using Halvost.Game;
using Halvost.Tests.Battle;
using Halvost.Tests.Home;
using Halvost.UI;

namespace Halvost.Tests.Guide;

public class HintTests
{
    const int Hints = 201, Task = 3;

    /// <summary>The chest has raised it, nobody has merged it, and it is what the task asks for.</summary>
    [Fact]
    public void AHandPutsOnWhatTheChestHasRaised()
    {
        const EquipmentType shield = EquipmentType.Shield;
        using var table = new BoardTable(tasks: task => task.Id == Task ? task with { TaskActionType = TaskActionType.EquipmentLevel, EquipmentType = shield, NumRequire = 2 } : task);
        table.Deal(1);
        var board = BoardTable.Store;
        var data = table.Field.Player.Data.CombineData;
        data.Chests[(int)shield] = new() { Level = 2, Exp = TableMgr.Tables.TbEquipmentChestUpgrade.Get(2).Exp - 2 };
        data.Packets[(int)shield] = new() { UsingIndex = -1, Cells = { 0, 0, 0 } };
        board.SyncCombineData(data.Clone());
        AssignmentService.Inst.AssignmentData.CurId = Task;
        table.Window.OnSwitchSelectingType(shield);
        if (!GuideMgr.Exists) SingletonRegistry.Create<GuideMgr>();
        UniWindowHelper.OpenWindowAsync<UIGuide>(TableMgr.Tables.TbGuideStep.Get(Hints));

        board.BuyEquipment(shield);
        Assert.Equal([2, 0, 0], board.GetCombineCells(shield));
        board.BuyEquipment(shield);
        Assert.Equal([3, 3, 0], board.GetCombineCells(shield));
        table.Field.Until(() => UniWindowHelper.GetWindow<UINewLevelEquipments>() is { IsCreated: true });
        UniWindowHelper.CloseWindow<UINewLevelEquipments>();
        var hints = UniWindowHelper.GetWindow<UIGuide>()!.Comps.mTransWeak;
        var hand = TemplateParts.Find(hints[hints.ChildCount - 1], "mTransGuideDrag")!;
        table.Field.Until(() => hand.IsActive, 5);
        var way = new List<Vector2>();
        for (var i = 0; i < 80; i++)
        {
            table.Field.Step();
            way.Add(hand.WorldPosition);
        }
        static Vector2 Middle(Node node) => node.LocalToWorld(node.Rect.Center);
        Assert.Contains(Middle(table.Window.GetSlot(shield)), way);
        Assert.Contains(Middle(table.Window.GetIndexGridItem(0).Root), way);
    }
}
