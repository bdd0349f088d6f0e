namespace Halvost.UI;

/// <summary>
/// An effect from a pool that goes back by itself: one written as text when that is over, a template after
/// <see cref="Duration"/> seconds.
/// </summary>
public sealed class UIEffectView : Component, IUpdated
{
    Action? onOver;
    EffectView? shown;
    double timer = -1;
    Color color = Color.White;

    /// <summary>Names the pool.</summary>
    public string Path { get; private set; } = "";
    public double Duration { get; set; } = 1;

    public void Init(string path, Action? onOver)
    {
        (Path, this.onOver, timer) = (path, onOver, 0);
        shown = Effects.Play(path, Node, color: color);
    }

    /// <summary>Tints everything in it, from now on.</summary>
    public void SetColor(Color color)
    {
        this.color = color;
        Tint(Node, color);
    }

    static void Tint(Node node, Color color)
    {
        if (node.Get<ParticleGraphic>() is { } particles) particles.StartColor = color;
        else if (node.Get<Image>() is { } image) image.Color = color;
        foreach (var child in node) Tint(child, color);
    }

    public void Update()
    {
        if (timer < 0) return;
        timer += Time.DeltaTime;
        // The effect takes itself away from under this node.
        if (shown is { } effect ? effect.Node.Parent == Node && effect.Node.ActiveSelf : timer < Duration) return;
        (timer, shown) = (-1, null);
        var call = onOver;
        onOver = null;
        if (AssetMgr.Exists) AssetMgr.Inst.ReturnGameObject(Path, Node);
        call?.Invoke();
    }

    protected override void OnCreate() => (timer, shown, onOver) = (-1, null, null);
}
