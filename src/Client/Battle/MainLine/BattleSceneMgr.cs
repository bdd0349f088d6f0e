namespace Halvost.Battle;

/// <summary>The road that the main battle is fought on.</summary>
public sealed class BattleSceneMgr : IBattleSceneHelper
{
    // What the road has behind it would be too far away for single precision after some days.
    const long farthest = 20_000;

    readonly BattleMgr runner;
    readonly Node? sceneRoot, frontRoot;
    readonly List<BattleSceneLayer> layers = [];
    long origin, lastScenePos;

    public BattleSceneMgr(BattleMgr runner)
    {
        this.runner = runner;
        if (runner.BattleGo is not { } scene) return;
        (sceneRoot, frontRoot) = (scene.Find("Scene"), scene.Find("Front"));
        (UnitRoot, BulletRoot, SkillRoot) = (scene.Find("Units"), scene.Find("Bullets"), scene.Find("Skills"));
        Signs = new(scene.Find("Signs")!, BattleCameraMgr.Inst.Camera!, runner);
    }

    public Node? UnitRoot { get; }
    public Node? BulletRoot { get; }
    public Node? SkillRoot { get; }

    public BattleSigns? Signs { get; }

    public float ToScene(double posX) => (float)(posX - origin);

    public void Init(int sceneId) => Init(TableMgr.Tables.TbScene.Get(sceneId));

    public void Init(CfgScene cfgScene)
    {
        ClearLayers();
        if (sceneRoot is null || frontRoot is null) return;
        layers.AddRange(BattleSceneLayer.CreateAll(cfgScene, sceneRoot, frontRoot, runner.SceneWidth));
        Place(lastScenePos);
    }

    public long GetScreenPos() => BattleCameraMgr.Inst.PosX - (long)MathF.Floor(TableMgr.Tables.TbCommon.Data.LeaderPos.X);

    public bool NeedCutScene() => runner.Stage is { NeedCutScene: true };

    public void UpdateSceneByPos(long scenePos, bool isJumpTo)
    {
        var delta = scenePos - lastScenePos;
        lastScenePos = scenePos;
        if (sceneRoot is null) return;
        foreach (var layer in layers) layer.Scroll(delta);
        Place(scenePos);
    }

    /// <summary>Everybody moves past the camera, which stays where it is.</summary>
    void Place(long scenePos)
    {
        var common = TableMgr.Tables.TbCommon.Data.LeaderPos;
        var x = (float)(origin - scenePos) + common.X;
        if (UnitRoot is null || BulletRoot is null || SkillRoot is null || Signs is null) return;
        UnitRoot.LocalPosition = BulletRoot.LocalPosition = SkillRoot.LocalPosition = Signs.Root.LocalPosition = new(x, common.Y);
    }

    /// <summary>Before the tick's views are placed: between two ticks nothing may jump.</summary>
    public void Update(double deltaTime)
    {
        if (Math.Abs(lastScenePos - origin) <= farthest) return;
        var way = new Vector2(origin - lastScenePos, 0);
        origin = lastScenePos;
        foreach (var root in (ReadOnlySpan<Node?>)[UnitRoot, BulletRoot, SkillRoot, Signs?.Root])
        {
            if (root is null) continue;
            // Skills place their parts anew in every tick, not themselves.
            foreach (var child in root)
                if (child.Get<SkillView>() is null) child.AnchoredPosition += way;
        }
    }

    public void ResetPos() => Place(lastScenePos);

    public void Clear()
    {
        lastScenePos = 0;
        origin = 0;
        ResetPos();
    }

    // The old picture stays until the new one is there: a battle that begins anew in the same place does not flicker.
    void ClearLayers()
    {
        foreach (var layer in layers) layer.Node.Destroy();
        layers.Clear();
    }

    public void UpdateView(double deltaTime) { }

    public void Dispose()
    {
        Clear();
        ClearLayers();
    }
}
