namespace Halvost.Battle;

/// <summary>Follows the leader along the road, and shows the battle above the merge board.</summary>
public sealed class BattleCameraMgr : Singleton<BattleCameraMgr>
{
    /// <summary>Canvas units that the merge board takes at the lower edge.</summary>
    public const float BoardHeight = 670;

    const double shakeSeconds = 0.15;
    internal const float ShakeWidth = 10;

    readonly EventGroup eventGroup = new();
    double speed = 5;
    bool shakeOpen = true;
    int screen = -1;
    float rest;
    Tween? shakeTween;
    ParticleGraphic? speedUpEff;

    /// <summary>In hundredths of a scene unit.</summary>
    public long PosX { get; private set; }

    /// <summary>Null when nobody looks.</summary>
    public Camera? Camera { get; private set; }

    /// <summary>Canvas units at the lower edge that windows cover all the time; nothing is drawn there.</summary>
    public float CoveredHeight { get; set { field = value; screen = -1; } } = BoardHeight;

    /// <param name="arg">The scene, or null.</param>
    public override void OnCreate(object? arg)
    {
        speed = TableMgr.Tables.TbCommon.Data.CameraSpeed;
        if (arg is not Node scene) return;
        var seen = 1 << BattleScene.Layer;
        if (Camera.Main is { } windows) windows.CullingMask &= ~seen;
        Camera = new Node("Camera", scene.Find("CameraHandle")).Add(new Camera { Depth = -10, CullingMask = seen });
        speedUpEff = new Node("SpeedUp", scene.Find("Front")) { AnchoredPosition = new(290, 170) }.Add(new ParticleGraphic { Style = ParticleStyle.Parse(speedLines), IsEmitting = false });
        shakeOpen = DataMgr.Exists && DataMgr.Inst.IsShake;
        eventGroup.AddListener<CameraPunchSwitchEvent>(e => shakeOpen = e.Open);
        eventGroup.AddListener<CameraPunchEvent>(_ => Shake());
        eventGroup.AddListener<LeaderCutSceneSwitchEvent>(e => speedUpEff.IsEmitting = e.CuttingScene);
        eventGroup.AddListener<EcoModeSwitchEvent>(e => shakeOpen = !e.Enable && DataMgr.Inst.IsShake);
        Adapt();
    }

    const string speedLines = "sprite=effect/streak rate=16 life=.3-.45 speed=1500-2100 angle=180-180 size=110>60 vary=.5-1 color=#ffffffa0>#ffffff00 area=20,190 turn=face";

    public override void OnUpdate()
    {
        if (screen != Screen.Version) Adapt();
    }

    public override void OnDestroy() => eventGroup.Clear();

    public void Init()
    {
        speed = 5;
        // He who ran in the battle before says nothing any more.
        speedUpEff?.IsEmitting = false;
        Reset();
    }

    public void Reset() => PosX = 0;

    public void SetSpeed(double value) => speed = value;

    public void UpdateCameraPos(long target, double deltaTime) => PosX = (long)Math.Floor(PosX + (target - PosX) * Math.Clamp(speed * deltaTime, 0, 1));

    public void SwitchCamera(bool enable)
    {
        if (Camera is not null) Camera.Enabled = enable;
    }

    public Vector2 ToScreen(Vector2 world) => Camera?.WorldToScreen(world) ?? default;

    /// <summary>Fits the camera to the screen: as wide as the canvas, from the board to the upper edge.</summary>
    public void Adapt()
    {
        screen = Screen.Version;
        if (Camera is not { } camera) return;
        rest = BattleScene.Fit(camera, CoveredHeight);
        shakeTween?.Kill();
        camera.Node.LocalPosition = new(0, rest);
    }

    void Shake()
    {
        if (!shakeOpen || Camera is not { Enabled: true } camera) return;
        shakeTween?.Kill();
        camera.Node.LocalPosition = new(0, rest);
        shakeTween = camera.Node.DoShakePosition(shakeSeconds, new(ShakeWidth), vibrato: 22);
    }
}
