namespace Halvost.Engine;

/// <summary>
/// The head of a subtree that is drawn as one, at its own place in the order: a window's canvas, a unit of the battle,
/// a layer of scenery. Lower <see cref="SortOrder"/> is further back; equal ones follow the hierarchy.
/// </summary>
public class SortRoot : Component
{
    static readonly List<SortRoot> all = [];
    static bool unsorted;

    int sortOrder;

    public int SortOrder
    {
        get => sortOrder;
        set
        {
            if (sortOrder == value) return;
            sortOrder = value;
            unsorted = true;
        }
    }

    internal static void OrderChanged() => unsorted = true;

    /// <summary>Active roots, back to front.</summary>
    internal static List<SortRoot> All
    {
        get
        {
            if (unsorted) all.Sort(Compare);
            unsorted = false;
            return all;
        }
    }

    protected override void OnEnable()
    {
        all.Add(this);
        unsorted = true;
    }

    protected override void OnDisable() => all.Remove(this);

    /// <summary>The screen canvas above this root, if there is one: it decides which camera draws it.</summary>
    internal Canvas? RootCanvas => Node.GetInParents<Canvas>();

    static int Compare(SortRoot a, SortRoot b)
    {
        if (a == b) return 0;
        var by = a.sortOrder.CompareTo(b.sortOrder);
        return by != 0 ? by : Place(a.Node, b.Node);
    }

    static int Place(Node a, Node b)
    {
        int da = Depth(a), db = Depth(b);
        Node? x = a, y = b;
        for (var i = da; i > db; i--) x = x!.Parent;
        for (var i = db; i > da; i--) y = y!.Parent;
        if (x == y) return da.CompareTo(db);
        while (x!.Parent != y!.Parent) (x, y) = (x.Parent, y.Parent);
        return x.SiblingIndex.CompareTo(y.SiblingIndex);
    }

    static int Depth(Node n)
    {
        var d = 0;
        for (var at = n.Parent; at is not null; at = at.Parent) d++;
        return d;
    }

    internal static void Reset() => all.Clear();
}

/// <summary>
/// A sheet that keeps its place on the screen wherever its camera moves: 720 units wide, as tall as the screen. Its
/// node lies in the world in front of the camera, so one conversion serves windows and scenes alike.
/// </summary>
public sealed class Canvas : SortRoot
{
    public Camera? Camera { get; set; }

    // What is opened on a new sheet finds it in its size.
    protected override void OnEnable()
    {
        base.OnEnable();
        Follow();
    }

    public Camera? Eye => Camera is { IsDestroyed: false } own ? own : Camera.Main;

    /// <summary>Puts the sheet in front of its camera. Changes nothing while neither moves.</summary>
    internal void Follow()
    {
        if (Eye is not { } eye) return;
        var view = Screen.View;
        var unit = 2 * eye.OrthographicSize / view.Height * Screen.Scale;
        Node.SizeDelta = new(Screen.CanvasWidth, view.Height / Screen.Scale);
        Node.LocalScale = new(unit);
        Node.WorldPosition = eye.Node.WorldPosition;
    }
}

/// <summary>Fades and switches a whole subtree.</summary>
public sealed class CanvasGroup : Component
{
    public float Alpha { get; set; } = 1;

    /// <summary>Widgets below react to touches.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Graphics below can be hit at all.</summary>
    public bool BlocksRaycasts { get; set; } = true;

    /// <summary>Drawn and hit as if the groups above were not there.</summary>
    public bool IgnoreParentGroups { get; set; }

    /// <summary>Everything below is mixed with this colour.</summary>
    public Color Fill { get; set; } = Color.White;
    public float FillStrength { get; set; }
}

/// <summary>Shows children only inside the own rectangle. The rectangle may be scaled but not turned.</summary>
public sealed class ClipArea : Component
{
    /// <summary>Left, bottom, right, top, in own units, inward.</summary>
    public Vector4 Padding { get; set; }
}
