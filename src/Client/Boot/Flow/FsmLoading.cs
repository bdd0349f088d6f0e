namespace Halvost.Game;

/// <summary>Loads what the main page shows, behind the bar of the login window.</summary>
public sealed class FsmLoading : IStateNode
{
    StateMachine machine = null!;

    public void OnCreate(StateMachine machine) => this.machine = machine;
    public void OnUpdate() { }
    public void OnExit() { }

    public void OnEnter()
    {
        UILoginUpdateTipsEvent.SendEventMessage(-1, 1, 10, null, UILogin.EnteringText, -1);
        Load().Forget();
    }

    async Task Load()
    {
        GameEventId.Track(GameEventId.Preloading);
        await AssetMgr.Inst.Init(done => UILoginUpdateTipsEvent.SendEventMessage(-1, done, 0.1f, null, -1, -1));
        StartTimes.Mark("preloaded");
        const float rest = 0.1f;
        UILoginUpdateTipsEvent.SendEventMessage(-1, 1, rest, null, -1, -1);
        await Tasks.Delay(rest);
        GameEventId.Track(GameEventId.PreloadingOver);
        machine.ChangeState<FsmMainPage>();
    }
}
