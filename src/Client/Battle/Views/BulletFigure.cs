namespace Halvost.Battle;

/// <summary>Somebody who runs or flies at the enemy, and strikes when he is there.</summary>
public sealed class BulletFigure : Component
{
    // Of the way down, what his body follows.
    const double tilt = 0.6;
    const double fading = 0.12;

    static readonly Vector2 shadowSize = new(84, 25);

    Image shadow = null!;
    FigureGraphic figure = null!;
    double fadesAfter;
    string move = "";

    protected override void OnCreate()
    {
        shadow = new Node("Shadow", Node).Add(new Image { Sprite = Templates.Sprites?.Invoke("kit/shadow"), RaycastTarget = false });
        figure = new Node("Figure", Node).Add(new FigureGraphic { RaycastTarget = false });
    }

    public void Begin(CfgBullet cfg, Vector2 way, double speed)
    {
        var (side, size) = (way.X < 0 ? -1 : 1, cfg.Scale);
        fadesAfter = double.PositiveInfinity;
        shadow.Node.SizeDelta = shadowSize * size;
        figure.Node.Rotation = Math.Atan2(way.Y, Math.Abs(way.X)) * (180 / Math.PI) * tilt * side;
        figure.FigureScale = new(size * side, size);
        figure.Color = shadow.Color = Color.White;
        figure.TimeScale = speed;
        move = cfg.FlyType == 2 ? "fly" : "run";
        if (figure.Data?.Name == cfg.ResPath && figure.Skin == cfg.Skin) Go();
        else figure.Load(cfg.ResPath, cfg.Skin, Go);
    }

    void Go() => figure.SetAnimation(0, move, loop: true);

    /// <param name="height">Above the road, on which his shadow stays.</param>
    public void DoUpdate(double deltaTime, float height)
    {
        shadow.Node.AnchoredPosition = new(0, -height);
        fadesAfter -= deltaTime;
        if (fadesAfter < fading) figure.Color = shadow.Color = Color.White.WithAlpha((float)Math.Max(0, fadesAfter / fading));
    }

    /// <param name="seconds">Until he is gone.</param>
    public void Strike(double seconds)
    {
        fadesAfter = seconds;
        figure.Node.Rotation = 0;
        figure.SetAnimation(0, "skill");
    }
}
