namespace Halvost.Battle;

/// <summary>What a unit says, in a bubble over its bar.</summary>
public sealed class UnitSpeech : Component, IUpdated
{
    const float widest = 260, narrowest = 80, step = 10, tail = 30;
    const double growing = 0.25, reading = 2.5;

    Node back = null!;
    Text words = null!;
    BattleSigns? signs;
    double left;
    bool isHeard;

    protected override void OnCreate()
    {
        // Over all bars, and over the numbers of those whom the speaker runs past: words are read, a number is only seen.
        Node.Add(new SortRoot { SortOrder = 1 });
        back = new Node("Back", Node).Add(new Image { Sprite = Templates.Sprites?.Invoke("kit/bubble"), RaycastTarget = false }).Node;
        back.Stretch();
        words = new Node("Text", Node).Add(new Text { FontSize = 22, Color = Color.Parse("#2b1e3f"), Wrap = true, Overflow = TextOverflow.Visible });
    }

    /// <summary>Where its words stand, in the space of the signs.</summary>
    public RectF Area
    {
        get
        {
            var corner = (Node.Parent?.AnchoredPosition ?? default) + Node.AnchoredPosition - new Vector2(Node.Pivot.X * Node.Width, 0);
            return new(corner.X, corner.Y, Node.Width, Node.Height);
        }
    }

    /// <param name="toRight">Where there is room: those who come from the right, and pets behind their leader, speak to the left.</param>
    public void Say(int textId, bool toRight, float height, BattleSigns where)
    {
        signs?.Speaking.Remove(this);
        signs = where;
        words.Value = L10nHelper.Text(textId);
        words.Node.SizeDelta = new(0, 0);
        var size = words.Node.SizeDelta = Fit();
        words.Node.AnchoredPosition = new(0, 7);
        Node.SizeDelta = size + new Vector2(44, 40);
        // Its tail is at the lower left, and it grows out of it.
        back.LocalScale = new(toRight ? 1 : -1, 1);
        var share = tail / Node.SizeDelta.X;
        Node.Pivot = new(toRight ? share : 1 - share, 0);
        Node.AnchoredPosition = new(0, height);
        Node.LocalScale = Vector2.Zero;
        (left, isHeard) = (reading + 2 * growing, false);
        Node.SetActive(true);
    }

    /// <summary>As narrow as its lines allow: the less of the fight it hides.</summary>
    Vector2 Fit()
    {
        var width = Math.Min(widest, MathF.Ceiling(words.PreferredWidth) + 1);
        words.Node.SizeDelta = new(width, 0);
        var height = words.PreferredHeight;
        for (; width > narrowest; width -= step)
        {
            words.Node.SizeDelta = new(width - step, 0);
            if (words.PreferredHeight > height) break;
        }
        return new(width, height);
    }

    public void Hush() => Node.SetActive(false);

    protected override void OnDisable() => signs?.Speaking.Remove(this);

    public void Update()
    {
        Node.AnchoredPosition = Node.AnchoredPosition with { X = 0 };
        Node.AnchoredPosition = Node.AnchoredPosition with { X = signs!.WayOut(Area) };
        if (!isHeard)
        {
            // Who is not in the picture yet, would talk over somebody or couldn't be read, waits with his words.
            if (!signs.Sees(Node.Parent!.AnchoredPosition) || signs.IsSaid(Area) || signs.IsUnderLid(Area)) return;
            isHeard = true;
            signs.Speaking.Add(this);
        }
        // What comes over his words ends them.
        if (signs.IsUnderLid(Area)) left = Math.Min(left, growing);
        left -= Time.DeltaTime;
        if (left <= 0 || signs.CoversBoss(Area))
        {
            Hush();
            return;
        }
        var past = reading + 2 * growing - left;
        Node.LocalScale = new(past < growing ? (float)Ease.OutBack.Apply((float)(past / growing)) : (float)Math.Min(left / growing, 1));
    }
}
