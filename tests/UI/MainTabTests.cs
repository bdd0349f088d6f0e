using Halvost.Tests.Data;

namespace Halvost.Tests.UI;

public sealed class MainTabTests
{
    readonly List<string> tips = [];
    readonly EventGroup listeners = new();
    readonly UIMainTabComps bar;

    public MainTabTests()
    {
        SystemUnLockType[] free = [SystemUnLockType.Shop, SystemUnLockType.Pet], late = [SystemUnLockType.Skill, SystemUnLockType.Mine];
        _ = new SmallWorld(SmallWorld.Items()
            .Add(free.Select(type => new CfgSystemUnLock { Id = (int)type, Type = type }))
            .Add(late.Select(type => new CfgSystemUnLock { Id = (int)type, Type = type, StageId = 5 }))
            .Add(new CfgMainStage { Id = 1 }));
        new Node("camera").Add(new Camera());
        ServicesMgr.Inst.OnServerLoginSuccess(SmallWorld.Player());
        listeners.AddListener<ShowCommonTipsEvent>(e => tips.Add(e.Tips));
        // The pages behind the tabs would need the whole game.
        WindowManager.Load = (path, under) => path.Contains(nameof(UIMainTab)) ? Templates.Create(path, under) : throw new InvalidDataException("left out");
        _ = UniWindowHelper.OpenWindowAsync<UIMainTab>();
        GameEngine.Step(0.01);
        bar = UniWindowHelper.GetWindow<UIMainTab>()!.Comps;
    }

    /// <summary>Number of the selected tab; -1 when the home screen is free.</summary>
    int Selected => bar.mMainTabTogCompsItem.ToList().FindIndex(t => t.mTransSelect.LocalScale.X == 1);

    static void Open(int index, int sub = -1) => OpenMainTabUIEvent.SendEventMessage(index, sub);

    [Fact]
    public void OneTabIsOpenAtATimeAndNoneWhileItGrows()
    {
        Open(1);
        Open(0);
        Assert.Equal(1, Selected);
        for (var i = 0; i < 5; i++) GameEngine.Step(0.05);
        Open(0);
        Assert.Equal(0, Selected);
        Open(-1);
        Assert.Equal((-1, 0f), (Selected, bar.mTransbg.LocalScale.X));
        Open(1);
        Assert.Equal(1, Selected);
    }

    [Fact]
    public void ALockedTabTellsWhyAndOpensWithItsSystem()
    {
        Open(5);
        Open(2, 1);
        Assert.Equal((-1, 2, true), (Selected, tips.Count, bar.mMainTabTogCompsItem[5].mTransLock.ActiveSelf));
        NetworkMgr.Inst.Deliver(new Buf.S2CMsgSystemUnlocked { SystemUnlockData = new() { UnlockedSystems = { (int)SystemUnLockType.Mine } } });
        Assert.False(bar.mMainTabTogCompsItem[5].mTransLock.ActiveSelf);
        Open(5);
        Assert.Equal((5, 2), (Selected, tips.Count));
    }
}
