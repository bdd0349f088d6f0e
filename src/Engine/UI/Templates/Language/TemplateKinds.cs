namespace Halvost.Engine;

/// <summary>The tags that are one component each: what class their field has and what attributes they understand.</summary>
sealed class TemplateKind(string type, string attributes)
{
    public string Type { get; } = type;
    public HashSet<string> Attributes { get; } = new(attributes.Split(new[] { ' ' }, System.StringSplitOptions.RemoveEmptyEntries));

    const string Picture = "sprite color fill amount aspect tiled touch";
    const string Lines = "gap pad align expand stretch reverse hug";
    const string Scroll = "horizontal vertical movement inertia";
    const string List = Scroll + " columns gap grow";

    /// <summary>Understood on every element.</summary>
    public static readonly HashSet<string> Common = new(("name id list also at size w h anchor inset pivot rotate scale active layer sort clip alpha blocks " +
        "flex min max prefer free safe style " + Picture).Split(' '));

    public static readonly Dictionary<string, TemplateKind> All = new()
    {
        ["Btn"] = new("Halvost.UI.UIButtonSuper", "sound anim double press switch"),
        ["OBtn"] = new("Halvost.Engine.Button", ""),
        ["Img"] = new("Halvost.Engine.Image", Picture + " holes"),
        ["RImg"] = new("Halvost.Engine.RawImage", "radius"),
        ["Tmp"] = new("Halvost.Engine.Text", "text font outline outlinecolor align lines fit overflow weight rich spacing"),
        ["Txt"] = new("Halvost.Engine.Text", "text font outline outlinecolor align lines fit overflow weight rich spacing"),
        ["TmpDd"] = new("Halvost.Engine.Dropdown", "options"),
        ["Input"] = new("Halvost.Engine.InputField", "limit readonly multiline"),
        ["Trans"] = new("Halvost.Engine.Node", ""),
        ["Rect"] = new("Halvost.Engine.Node", ""),
        ["Group"] = new("Halvost.Engine.CanvasGroup", ""),
        ["HGroup"] = new("Halvost.Engine.HorizontalLayout", Lines),
        ["VGroup"] = new("Halvost.Engine.VerticalLayout", Lines),
        ["GGroup"] = new("Halvost.Engine.GridLayout", "gap pad align hug cell columns"),
        ["SRect"] = new("Halvost.Engine.ScrollRect", Scroll),
        ["Sbar"] = new("Halvost.Engine.Scrollbar", "vertical value"),
        ["LVSRect"] = new("Halvost.Engine.RecycleList", List),
        ["LVMSRect"] = new("Halvost.Engine.RecycleList", List),
        ["LHSRect"] = new("Halvost.Engine.RecycleList", List),
        ["Slider"] = new("Halvost.Engine.Slider", "value from to whole vertical still"),
        ["Tgl"] = new("Halvost.Engine.Toggle", "on"),
        ["Canvas"] = new("Halvost.Engine.SortRoot", ""),
        ["Animt"] = new("Halvost.Engine.Animator", "clip play"),
        ["Anim"] = new("Halvost.Engine.Animation", "clip play"),
        ["AnimCB"] = new("Halvost.UI.AnimationCallBack", ""),
        ["DAnim"] = new("Halvost.Engine.TweenAnimation", "clip play"),
        ["Spine"] = new("Halvost.Engine.FigureGraphic", "figure skin zoom"),
        ["EventT"] = new("Halvost.Engine.EventTriggerListener", "press"),
        ["UEP"] = new("Halvost.Engine.UIEventPasser", ""),
        ["Pass"] = new("Halvost.Engine.UITouchPass", "all"),
        ["Unmask"] = new("Halvost.Engine.UnmaskArea", "radius"),
        ["LineR"] = new("Halvost.Engine.LineGraphic", "width"),
        ["L10n"] = new("Halvost.Engine.LocalizedText", "text font outline outlinecolor align lines fit overflow weight rich spacing"),
    };
}
