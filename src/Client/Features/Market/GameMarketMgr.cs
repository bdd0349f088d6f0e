namespace Halvost.GameMarket;

/// <summary>Lets the market live while the player is in it.</summary>
public sealed class GameMarketMgr : Singleton<GameMarketMgr>
{
    const double SecondsBetweenSaves = 1;

    readonly EventGroup eventGroup = new();
    readonly RepeatTimer saveTimer = new(0, SecondsBetweenSaves);
    bool running = true;
    int owner;

    /// <summary>The market at work; none while nobody is there.</summary>
    public MarketSim? Sim { get; private set; }

    public override void OnCreate(object? arg)
    {
        eventGroup.AddListener<MarketGameRunSwitchEvent>(e => running = e.Enable);
        eventGroup.AddListener<MarketAbilityUpgradeEvent>(_ => Sim?.AddWorkers());
    }

    public override void OnDestroy() => eventGroup.Clear();

    public override void OnUpdate()
    {
        if (Sim is null || !running) return;
        Sim.Advance(Time.DeltaTime);
        if (saveTimer.Update(Time.UnscaledDeltaTime)) DataMgr.Inst.SaveMarket();
    }

    /// <summary>The way in. The market begins as soon as its window is there.</summary>
    public static void Enter() => UniWindowHelper.OpenWindowAsync<UIGameMarketMain>();

    internal MarketSim Begin()
    {
        // The battle goes on, and nobody draws it.
        if (Sim is null) BattleCameraSwitchEvent.SendEventMessage(false);
        owner = DataMgr.Inst.Data.UId;
        Sim = new(DataMgr.Inst.Data.GameMarketData, BattleHelper.Random);
        Sim.Sold += DataMgr.Inst.OnMarketSale;
        return Sim;
    }

    internal void Exit()
    {
        if (Sim is null) return;
        Sim = null;
        DataMgr.Inst.SaveMarket();
        BattleCameraSwitchEvent.SendEventMessage(true);
    }

    /// <summary>The record with which the market is running. A lost connection does not touch it.</summary>
    internal GameMarketData? RecordOf(int player) => owner == player ? Sim?.Data : null;
}
