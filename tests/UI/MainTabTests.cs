using System.Reflection;
using System.Reflection.Emit;
using Halvost.Tests.Data;

namespace Halvost.Tests.UI;

/// <summary>Stands in for the pages behind the tabs, whatever the real ones need.</summary>
public abstract class PlainPage : UIWindow;

public sealed class MainTabTests : IDisposable
{
    /// <summary>Pages by the names of the real ones, which the test's own assembly can't have twice.</summary>
    static readonly Assembly plainPages = MakePages("UIShop", "UIPet", "UISlimeTab", "UIMine");

    readonly List<string> tips = [];
    readonly EventGroup listeners = new();
    readonly UIMainTabComps bar;

    public void Dispose() => UniWindowHelper.Assemblies.Remove(plainPages);

    static Assembly MakePages(params string[] names)
    {
        var module = AssemblyBuilder.DefineDynamicAssembly(new("PlainPages"), AssemblyBuilderAccess.Run).DefineDynamicModule("PlainPages");
        var window = new CustomAttributeBuilder(typeof(WindowAttribute).GetConstructors()[0], [0, false]);
        Type? last = null;
        foreach (var name in names)
        {
            var page = module.DefineType($"Halvost.UI.{name}", TypeAttributes.Public | TypeAttributes.Sealed, typeof(PlainPage));
            page.SetCustomAttribute(window);
            last = page.CreateType();
        }
        return last!.Assembly;
    }

    public MainTabTests()
    {
        UniWindowHelper.Assemblies.Insert(0, plainPages);
        SystemUnLockType[] free = [SystemUnLockType.Shop, SystemUnLockType.Pet], late = [SystemUnLockType.Skill, SystemUnLockType.Mine];
        _ = new SmallWorld(SmallWorld.Items()
            .Add(free.Select(type => new CfgSystemUnLock { Id = (int)type, Type = type }))
            .Add(late.Select(type => new CfgSystemUnLock { Id = (int)type, Type = type, StageId = 5 }))
            .Add(new CfgMainStage { Id = 1 }));
        new Node("camera").Add(new Camera());
        ServicesMgr.Inst.OnServerLoginSuccess(SmallWorld.Player());
        listeners.AddListener<ShowCommonTipsEvent>(e => tips.Add(e.Tips));
        _ = UniWindowHelper.OpenWindowAsync(typeof(UniWindowHelper).Assembly.GetType("Halvost.UI.UIMainTab")!, []);
        GameEngine.Step(0.01);
        bar = ((UIWindow<UIMainTabComps>)WindowManager.Get("Halvost.UI.UIMainTab")!).Comps;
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
