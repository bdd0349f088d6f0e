namespace Halvost.Game;

/// <summary>Puts in place all that the login and the rest of the run rely on.</summary>
public sealed class FsmInitialize : IStateNode
{
    public const string PatchWindow = "PatchWindow";

    StateMachine machine = null!;

    public void OnCreate(StateMachine machine) => this.machine = machine;
    public void OnUpdate() { }
    public void OnExit() { }

    public void OnEnter()
    {
        GameEventId.Track(GameEventId.StartGameInit);
        Start().Forget();
    }

    async Task Start()
    {
        await UniWindowHelper.OpenWindowAsync(new UILogin.Args(0, 1, 20));
        StartTimes.Mark("login window");
        await UniWindowHelper.OpenWindowAsync<UIWaiting>();
        await UniWindowHelper.OpenWindowAsync<UITips>();
        machine.GetBlackboardValue<Node>(PatchWindow)?.Destroy();
        new Node("DataSaver").Add(new DataSaver());
        UniSoundHelper.InitGroups();
        CreateSingletons();
        foreach (var item in TableMgr.Tables.TbShopItem.DataList)
            if (item.Sku.Length > 0) SdkMgr.Inst.AddSku(item.Sku);
        SdkMgr.Inst.DealyCall();
        StartTimes.Mark("services");
        if (GlobalSetting.IsDevMode) machine.ChangeState<FsmDevMode>();
        else machine.ChangeState<FsmLogin>();
    }

    static void CreateSingletons()
    {
        ServicesMgr.CreateServices();
        SingletonRegistry.Create<TimeMgr>();
        SingletonRegistry.Create<SdkEventHelp>();
        SingletonRegistry.Create<AdjustEventHelp>();
        SingletonRegistry.Create<GoodsMgr>();
        SingletonRegistry.Create<GuideMgr>();
    }
}
