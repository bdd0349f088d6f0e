namespace Halvost.Battle;

/// <summary>Every coin of the skill with its ribbon.</summary>
public class SkillViewMagicCoin : SkillViewCast
{
    const float size = 34;

    readonly Dictionary<MagicBullet, Node> coins = [];
    readonly Stack<Node> rest = new();

    protected virtual Color Ribbon => Color.Parse("#ffd257");

    public override void OnFire()
    {
        base.OnFire();
        if (((SkillMagicCoin)Skill).MagicBullets is not [.., var coin]) return;
        if (!rest.TryPop(out var node)) node = MakeCoin();
        Place(coin, node);
        node.SetActive(true);
        node.Get<TrailGraphic>()?.Clear();
        coins[coin] = node;
    }

    Node MakeCoin()
    {
        var node = new Node("Coin", Node);
        node.Add(new TrailGraphic { Width = 16, Seconds = 0.22f, Color = Ribbon.WithAlpha(0.8f), End = Ribbon.WithAlpha(0), RaycastTarget = false });
        Picture(Skill.Cfg.SubResPath[0], size, Color.White, node);
        return node;
    }

    void Place(MagicBullet coin, Node node)
    {
        node.AnchoredPosition = At(coin.Position);
        node.Rotation = Math.Atan2(coin.Direction.Y, coin.Direction.X) * (180 / Math.PI);
    }

    public override void OnUpdate(double deltaTime)
    {
        foreach (var (coin, node) in coins) Place(coin, node);
    }

    public override void OnFireEffectOver(MagicBullet item)
    {
        if (coins.Remove(item, out var node)) Rest(node);
    }

    void Rest(Node node)
    {
        node.SetActive(false);
        rest.Push(node);
    }

    public override void OnDeInit()
    {
        foreach (var node in coins.Values) Rest(node);
        coins.Clear();
    }
}

/// <summary>A ghost at the leader's side sends out the spirits.</summary>
public sealed class SkillViewSummonEvilSpirit : SkillViewMagicCoin
{
    Node body = null!;
    FigureGraphic figure = null!;

    protected override Color Ribbon => Color.Parse("#b07aff");

    protected override void OnCreate()
    {
        body = Part("Ghost");
        Picture("kit/glow", 150, Color.Parse("#8a4dff90"), body);
        figure = new Node("Figure", body).Add(new FigureGraphic { RaycastTarget = false, FigureScale = new(0.85f) });
        figure.Load("blob", "ghost", () => figure.SetAnimation(0, "idle", true));
        figure.Node.AnchoredPosition = new(0, -40);
        body.SetActive(false);
    }

    Vector2 Place => At(((SkillMagicCoin)Skill).GetGeneratePos());

    public override void OnStart()
    {
        base.OnStart();
        body.AnchoredPosition = Place;
        Appear(body);
    }

    public override void OnFire()
    {
        base.OnFire();
        if (figure.SetAnimation(1, "skill") is { } entry) figure.AddEmptyAnimation(1, 0.15, entry.Duration);
    }

    public override void OnUpdate(double deltaTime)
    {
        base.OnUpdate(deltaTime);
        if (!body.ActiveSelf) return;
        body.AnchoredPosition = Place;
        figure.TimeScale = TimeScale;
    }

    public override void OnDurationOver() => Vanish(body);

    public override void OnDeInit()
    {
        base.OnDeInit();
        Hide(body);
    }
}
