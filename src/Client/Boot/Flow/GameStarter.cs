namespace Halvost.Game;

/// <summary>Begins the game once its content is there.</summary>
public sealed class GameStarter : Component
{
    public Node? PatchWindow { get; set; }

    protected override void OnEnable()
    {
        SingletonRegistry.Create<GameMgr>();
        GameMgr.Inst.Run(PatchWindow);
    }
}
