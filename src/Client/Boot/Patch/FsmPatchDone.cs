using static Halvost.Boot.PatchEventDefine;

namespace Halvost.Boot;

/// <summary>Loads the tables and starts the game.</summary>
sealed class FsmPatchDone : PatchNode
{
    public override void OnEnter()
    {
        PatchStatesChange.SendEventMessage(PatchStatesChange.PatchState.Over, "开始游戏！");
        ContentPackage.Default = Package;
        Start().Forget();
    }

    async Task Start()
    {
        StartTimes.Mark("content complete");
        GameEventId.Track(GameEventId.StartLoadTables);
        if (!await Try(async () =>
        {
            if (HasServer) GameContent.Open(Package);
            await GameContent.LoadTables(Package);
        })) return;
        StartTimes.Mark("tables");
        GameEventId.Track(GameEventId.EndLoadTables);
        if (Boot.OnContentReady is { } ready && !await ready()) return;
        var starter = new GameStarter { PatchWindow = _machine.GetBlackboardValue<Node>("PatchWindow") };
        new Node("GameStarter").Add(starter);
    }
}
