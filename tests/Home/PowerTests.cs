namespace Halvost.Tests.Home;

public class PowerTests
{
    [Fact]
    public void WhoHasGoneFindsHisBattleRunningWhenHeComesBack()
    {
        using var table = new BoardTable(all => all with { PowerIdleTime = 5 });
        UniSoundHelper.InitGroups();
        if (!GuideMgr.Exists) SingletonRegistry.Create<GuideMgr>();
        GuideMgr.Inst.Init();
        foreach (var window in (Type[])[typeof(UIMain), typeof(UIMainTab)]) UniWindowHelper.OpenWindowAsync(window);
        table.Field.Step(240);
        // A mouse that moves is somebody.
        Input.Move(new(100, 100));
        table.Field.Step(240);
        Assert.False(UniWindowHelper.HasWindow<UIPowerModel>());
        table.Field.Until(() => UniWindowHelper.GetWindow<UIPowerModel>() is { IsCreated: true }, 3);
        var (screen, gold) = (UniWindowHelper.GetWindow<UIPowerModel>()!.Comps, BoardTable.Store.UIGoldNum);
        Assert.InRange(Ticks(table), 12, 15);
        table.Field.Until(() => BoardTable.Store.UIGoldNum > gold);

        WindowPopupMgr.Inst.PushWindow(new UICombineEquipmentInfo.Args(BoardTable.Type, 1));
        table.Field.Step(10);
        Assert.False(UniWindowHelper.HasWindow<UICombineEquipmentInfo>());

        var (handle, end) = (Field.At(screen.mTransSliderHandle), Field.At(screen.mTransWeapon));
        table.Drag(handle + new Vector2(0, 300), end);
        table.Drag(handle, Vector2.Lerp(handle, end, 0.7f));
        table.Field.Step(30);
        Assert.Equal((0, true), (screen.mSliderProgress.Value, UniWindowHelper.HasWindow<UIPowerModel>()));
        table.Drag(handle, end + new Vector2(40, 0));
        table.Field.Until(() => !UniWindowHelper.HasWindow<UIPowerModel>(), 3);
        Assert.True(UniWindowHelper.HasWindow<UICombineEquipmentInfo>());
        // Also in the middle of a stage.
        Assert.InRange(Ticks(table), 50, 60);
    }

    static long Ticks(BoardTable table)
    {
        var before = BattleMgr.Inst.Updater.LogicFrameIdx;
        table.Field.Step(60);
        return BattleMgr.Inst.Updater.LogicFrameIdx - before;
    }
}
