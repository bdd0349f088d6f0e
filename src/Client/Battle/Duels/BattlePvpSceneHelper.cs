namespace Halvost.Battle;

/// <summary>A place that stands still, with both sides around its middle. It has a camera of its own.</summary>
public sealed class BattlePvpSceneHelper(IBattleDataHelper battle) : IBattleSceneHelper
{
    /// <summary>Cameras of windows and of the home screen's battle leave it out.</summary>
    const int layer = 10;

    /// <summary>Two leaders with their pets need more room than one.</summary>
    const float zoom = 0.85f;

    /// <summary>Of the way to whom one looks at, and where: not at his feet.</summary>
    const float nearer = 0.1f, chest = 60;

    Node? root;
    Camera? camera;
    int screen = -1;

    public Node? UnitRoot { get; private set; }
    public Node? BulletRoot { get; private set; }
    public Node? SkillRoot { get; private set; }
    public BattleSigns? Signs { get; private set; }

    public float ToScene(double posX) => (float)posX;
    public long GetScreenPos() => 0;
    public bool NeedCutScene() => false;

    public void Show()
    {
        if (root is null)
        {
            root = BattleScene.Create("Duel", layer);
            var road = TableMgr.Tables.TbCommon.Data.LeaderPos.Y;
            (UnitRoot, BulletRoot, SkillRoot) = (root.Find("Units"), root.Find("Bullets"), root.Find("Skills"));
            foreach (var part in (ReadOnlySpan<Node?>)[UnitRoot, BulletRoot, SkillRoot, root.Find("Signs")])
                if (part is not null) (part.LocalPosition, part.LocalScale) = (new(0, road), new(zoom));
            camera = new Node("Camera", root.Find("CameraHandle")).Add(new Camera { Depth = -10, CullingMask = 1 << layer });
            Signs = new(root.Find("Signs")!, camera, battle);
            if (Camera.Main is { } windows) windows.CullingMask &= ~(1 << layer);
        }
        root.SetActive(true);
        camera?.Enabled = true;
        screen = -1;
        Adapt();
    }

    public void Hide()
    {
        camera?.Enabled = false;
        root?.SetActive(false);
    }

    public void Init(int sceneId) => Init(TableMgr.Tables.TbScene.Get(sceneId));

    public void Init(CfgScene cfgScene)
    {
        if (root?.Find("Scene") is not { } behind || root.Find("Front") is not { } front) return;
        foreach (var part in (ReadOnlySpan<Node>)[behind, front])
            for (var i = part.ChildCount - 1; i >= 0; i--) part[i].Destroy();
        BattleSceneLayer.CreateAll(cfgScene, behind, front, TableMgr.Tables.TbCommon.Data.SceneWidth);
    }

    /// <summary>Fits the picture to a screen that has changed.</summary>
    public void Adapt()
    {
        if (camera is null || screen == Screen.Version) return;
        screen = Screen.Version;
        Tween.Kill(camera);
        camera.Node.LocalPosition = new(0, BattleScene.Fit(camera, BattleCameraMgr.BoardHeight));
    }

    /// <summary>The camera comes nearer to somebody, and stays there.</summary>
    public void Approach(BattlePoint who, double seconds)
    {
        if (camera is not { } eye || UnitRoot is not { } units) return;
        var (from, size) = (eye.Node.LocalPosition, eye.OrthographicSize);
        var to = units.LocalPosition + new Vector2((float)who.X, (float)who.Y + chest) * zoom;
        Tween.Values(0f, nearer, seconds, way => (eye.Node.LocalPosition, eye.OrthographicSize) = (Vector2.Lerp(from, to, way), size * (1 - way)))
            .SetEase(Ease.OutCubic).SetUpdate(true).SetId(eye);
    }

    public void UpdateSceneByPos(long scenePos, bool isJumpTo) { }
    public void ResetPos() { }
    public void Update(double deltaTime) { }
    public void UpdateView(double deltaTime) { }
    public void Clear() { }

    public void Dispose()
    {
        root?.Destroy();
        (root, camera, UnitRoot, BulletRoot, SkillRoot, Signs) = (null, null, null, null, null, null);
    }
}
