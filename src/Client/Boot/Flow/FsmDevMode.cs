namespace Halvost.Game;

/// <summary>The scene of the first stage and nothing else, for who works on battles.</summary>
public sealed class FsmDevMode : IStateNode
{
    public void OnCreate(StateMachine machine) { }
    public void OnUpdate() { }
    public void OnExit() { }

    public void OnEnter()
    {
        Log.Warn("This is Dev Mode!");
        var battle = SingletonRegistry.Create<BattleMgr>(BattleScene.Create());
        battle.ServiceMgr.GetService<IBattleSceneHelper>().Init(TableMgr.Tables.TbMainStage.Get(1).SceneId);
        UniWindowHelper.OpenWindowAsync<UIDevMode>();
        UniWindowHelper.CloseWindow<UILogin>();
    }
}
