namespace Halvost.Engine;

// The engine's own tags. The client registers its own beside them.
public static partial class TemplateBuilder
{
    static TemplateBuilder()
    {
        RegisterMotion();
        Register("Img", (n, v) => n.Graphic as Image ?? n.Add(MakeImage(v)));
        Register("RImg", MakeRawImage);
        Register("Tmp", MakeText);
        Register("Txt", MakeText);
        Register("L10n", (n, v) =>
        {
            MakeText(n, v);
            return n.GetOrAdd<LocalizedText>();
        });
        Register("OBtn", (n, v) => Touchable(n, v).Add(new Button()));
        Register("Group", (n, _) => n.GetOrAdd<CanvasGroup>());
        Register("Canvas", (n, v) => n.Add(new SortRoot { SortOrder = v.Whole("sort") }));
        Register("HGroup", (n, v) => Line(n, v, new HorizontalLayout()));
        Register("VGroup", (n, v) => Line(n, v, new VerticalLayout()));
        Register("GGroup", (n, v) => Layout(n, v, new GridLayout { CellSize = v.Pair("cell", new(100)), Spacing = v.Pair("gap"), Columns = v.Whole("columns") }));
        Register("SRect", (n, v) => Scroll(n, v, new ScrollRect()), FinishScroll);
        foreach (var tag in (string[])["LVSRect", "LVMSRect", "LHSRect"])
            Register(tag, (n, v) => Scroll(n, v, new RecycleList { Columns = v.Whole("columns", 1), Spacing = v.Number("gap"), Grow = v.Number("grow") }), FinishScroll);
        Register("Sbar", (n, v) => Touchable(n, v).Add(new Scrollbar { Value = v.Number("value"), Vertical = v.Flag("vertical", true) }),
            (n, _) => n.Get<Scrollbar>()!.Handle = n.FindDeep("Handle"));
        Register("Slider", (n, v) => Touchable(n, v).Add(new Slider
        {
            Min = v.Number("from"), Max = v.Number("to", 1), WholeNumbers = v.Flag("whole"), Vertical = v.Flag("vertical"), interactable = !v.Flag("still"),
        }), FinishSlider);
        Register("Tgl", (n, v) => Touchable(n, v).Add(new Toggle()), FinishToggle);
        Register("TmpDd", (n, v) => Touchable(n, v).Add(new Dropdown { Options = [.. (v.Text("options") ?? "").Split(',', StringSplitOptions.RemoveEmptyEntries)] }),
            (n, _) =>
            {
                var d = n.Get<Dropdown>()!;
                (d.Label, d.List) = (n.FindDeep("Label")?.Get<Text>(), n.FindDeep("List"));
            });
        Register("Input", (n, v) => Touchable(n, v).Add(new InputField
        {
            CharacterLimit = v.Whole("limit"), ReadOnly = v.Flag("readonly"), MultiLine = v.Flag("multiline"),
        }), (n, _) =>
        {
            var i = n.Get<InputField>()!;
            (i.Label, i.Placeholder) = (n.FindDeep("Label")?.Get<Text>(), n.FindDeep("Placeholder"));
        });
        Register("EventT", (n, v) => Touchable(n, v).Add(new EventTriggerListener { PressInvokeTime = v.Number("press") }));
        Register("UEP", (n, v) => Touchable(n, v).Add(new UIEventPasser()));
        Register("Pass", (n, v) => Touchable(n, v).Add(new UITouchPass { PassAll = v.Flag("all") }));
        Register("Unmask", (n, v) => n.Add(new UnmaskArea { Radius = v.Number("radius", 16) }));
        Register("LineR", (n, v) => n.Add(new LineGraphic { Width = v.Number("width", 4), Color = v.Color("color", Color.White) }));
    }

    /// <summary>Gives the node something to hit: its picture, or an invisible area.</summary>
    public static Node Touchable(Node node, TemplateValues v)
    {
        if (node.Graphic is null) node.Add<Graphic>(v.Text("sprite") is { Length: > 0 } ? MakeImage(v) : new TouchArea());
        return node;
    }

    static Image MakeImage(TemplateValues v)
    {
        var image = v.Flag("holes") ? new HoleMask() : new Image();
        (image.Color, image.PreserveAspect) = (v.Color("color", Color.White), v.Flag("aspect"));
        image.Sprite = Templates.SpriteOf(v);
        if (v.Flag("tiled")) image.Type = ImageType.Tiled;
        if (v.Has("fill"))
        {
            image.Type = ImageType.Filled;
            image.FillMethod = v.Choice("fill", FillMethod.Horizontal);
            image.FillAmount = v.Number("amount", 1);
            if (image.FillMethod == FillMethod.Radial) image.FillOrigin = 2;
        }
        return image;
    }

    static RawImage MakeRawImage(Node n, TemplateValues v)
    {
        var image = v.Has("radius") ? new RoundRawImage { Radius = v.Number("radius") } : new RawImage();
        image.Color = v.Color("color", Color.White);
        image.Sprite = Templates.SpriteOf(v);
        return n.Add(image);
    }

    /// <summary>Width of the usual outline, as a share of the type size.</summary>
    const float OutlineShare = 0.13f;

    static Text MakeText(Node n, TemplateValues v)
    {
        var size = v.Number("font", 26);
        var (align, vertical) = v.Read("align", (TextAlign.Center, TextVAlign.Middle), TextSides);
        var text = new Text
        {
            FontSize = size, Color = v.Color("color", Color.White), Outline = v.Number("outline", size * OutlineShare), Align = align, VAlign = vertical,
            Weight = v.Choice("weight", FontWeight.Heavy), Overflow = v.Choice("overflow", TextOverflow.Shrink),
            Wrap = v.Whole("lines", 1) != 1, LineSpacing = v.Number("spacing", 1), RichText = v.Flag("rich", true), RaycastTarget = v.Flag("touch"),
        };
        if (v.Has("outlinecolor")) text.OutlineColor = v.Color("outlinecolor", Color.Black);
        if (v.Has("fit")) (text.AutoSize, text.MinSize, text.MaxSize) = (true, v.Number("fit"), size);
        n.Add(text);
        var value = v.Text("text") ?? "";
        if (value.Length > 0 && int.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out var id)) n.Add(new LocalizedText { Id = id });
        else text.Value = value.StartsWith('\'') ? value[1..] : value;
        return text;
    }

    static (TextAlign, TextVAlign) TextSides(string text)
    {
        var (x, y) = (TextAlign.Center, TextVAlign.Middle);
        foreach (var word in text.Split('-', ' '))
            switch (word)
            {
                case "left": x = TextAlign.Left; break;
                case "right": x = TextAlign.Right; break;
                case "top": y = TextVAlign.Top; break;
                case "bottom": y = TextVAlign.Bottom; break;
                case "center" or "middle": break;
                default: throw new FormatException($"\"{word}\" is no side");
            }
        return (x, y);
    }

    static Component Line(Node n, TemplateValues v, LineLayout layout)
    {
        layout.Spacing = v.Number("gap");
        layout.Expand = v.Flag("expand");
        layout.Stretch = v.Flag("stretch");
        layout.Reverse = v.Flag("reverse");
        return Layout(n, v, layout);
    }

    static Component Layout(Node n, TemplateValues v, LayoutGroup layout)
    {
        var pad = v.Edges("pad");
        (layout.PaddingLeft, layout.PaddingBottom, layout.PaddingRight, layout.PaddingTop) = (pad.X, pad.Y, pad.Z, pad.W);
        layout.Align = v.Read("align", Alignment.MiddleCenter, LayoutSides);
        n.Add(layout);
        if (v.Text("hug") is { } hug) n.Add(new ContentFitter { Width = hug is "1" or "w", Height = hug is "1" or "h" or "view", FillsView = hug == "view" });
        return layout;
    }

    static Alignment LayoutSides(string text)
    {
        var (x, y) = TextSides(text);
        return (Alignment)((int)y * 3 + (int)x);
    }

    static Component Scroll(Node n, TemplateValues v, ScrollRect scroll)
    {
        var sideways = v.Tag == "LHSRect";
        scroll.Horizontal = v.Flag("horizontal", sideways);
        scroll.Vertical = v.Flag("vertical", !scroll.Horizontal);
        scroll.Movement = v.Choice("movement", ScrollMovement.Elastic);
        scroll.Inertia = v.Flag("inertia", true);
        Touchable(n, v);
        if (n.ClipArea is null) n.Add(new ClipArea());
        return n.Add(scroll);
    }

    static void FinishScroll(Node n, TemplateValues v)
    {
        var scroll = n.Get<ScrollRect>()!;
        scroll.Content = n.Find("Content") ?? (n.ChildCount > 0 ? n[0] : null);
        scroll.VerticalBar = n.Find("Bar")?.Get<Scrollbar>();
    }

    static void FinishSlider(Node n, TemplateValues v)
    {
        var slider = n.Get<Slider>()!;
        (slider.Fill, slider.Handle) = (n.FindDeep("Fill"), n.FindDeep("Handle"));
        slider.Value = v.Number("value", slider.Min);
    }

    static void FinishToggle(Node n, TemplateValues v)
    {
        var toggle = n.Get<Toggle>()!;
        (toggle.OnLook, toggle.OffLook) = (n.FindDeep("On"), n.FindDeep("Off"));
        toggle.IsOn = v.Flag("on");
    }
}

/// <summary>Takes touches and shows nothing.</summary>
public sealed class TouchArea : Graphic
{
    public override void Draw(DrawList list, in DrawState state) { }
}
