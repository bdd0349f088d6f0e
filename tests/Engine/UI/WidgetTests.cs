namespace Halvost.Tests.Engine.UI;

public class WidgetTests
{
    readonly Sheet sheet = new();

    T Make<T>(T component, float width = 200, float height = 60, float y = 0) where T : Component
    {
        var node = sheet.Node(sheet.Root, typeof(T).Name, width, height, 0, y);
        node.Add(new Image());
        return node.Add(component);
    }

    [Fact]
    public void AButtonClicksUnlessItOrItsGroupIsSwitchedOff()
    {
        var clicks = 0;
        var button = Make(new Button { onClick = null });
        button.onClick = () => clicks++;
        Sheet.Tap(button.Node);
        Assert.Equal(1, clicks);
        button.interactable = false;
        Sheet.Tap(button.Node);
        button.interactable = true;
        var group = sheet.Root.Add(new CanvasGroup { Interactable = false });
        Sheet.Tap(button.Node);
        Assert.Equal(1, clicks);
        group.Interactable = true;
        button.onClick = () => { clicks++; button.Node.Destroy(); };
        Sheet.Tap(button.Node);
        Sheet.Step(30);
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void OfAGroupOneToggleStaysOn()
    {
        var group = sheet.Root.Add(new ToggleGroup());
        var heard = "";
        var toggles = Enumerable.Range(0, 3).Select(i =>
        {
            var t = Make(new Toggle { Group = group }, y: i * 100);
            t.onValueChanged = on => heard += i + (on ? "+" : "-");
            return t;
        }).ToArray();
        toggles[0].IsOn = true;
        Sheet.Tap(toggles[2].Node);
        Sheet.Tap(toggles[2].Node);
        Assert.Equal("0+0-2+", heard);
        group.AllowNone = true;
        Sheet.Tap(toggles[2].Node);
        Assert.Equal("0+0-2+2-", heard);
    }

    [Fact]
    public void ADropdownOpensChoosesAndClosesBesideItself()
    {
        var down = Make(new Dropdown { Options = ["a", "b", "c"] });
        var list = sheet.Node(down.Node, "list", 200, 150, 0, -120);
        list.Add(new VerticalLayout());
        var option = sheet.Node(list, "pattern", 200, 50);
        option.Add(new Image());
        option.Add(new Button());
        sheet.Node(option, "text", 100, 50).Add(new Text());
        down.List = list;
        down.Label = sheet.Node(down.Node, "label", 100, 50).Add(new Text());
        var heard = "";
        down.onValueChanged = v => heard += v;
        Sheet.Tap(down.Node);
        Sheet.Tap(list[2]);
        Assert.Equal(("1", "b", false), (heard, down.Label.Value, list.ActiveSelf));
        Sheet.Tap(down.Node);
        Assert.True(list.ActiveSelf);
        Input.Press(new(5, 5));
        Input.Release(new(5, 5));
        Sheet.Step();
        Assert.Equal((false, 1), (list.ActiveSelf, list.ChildCount));
        Assert.Equal("1", heard);
    }

    [Fact]
    public void ASliderAsksAtEachStepWhetherItMayMove()
    {
        var slider = Make(new Slider { Max = 10, WholeNumbers = true });
        slider.Fill = new Node("fill", slider.Node) { AnchorMin = new(0, 0), AnchorMax = new(1, 1) };
        var heard = new List<float>();
        slider.onValueChanged = v =>
        {
            heard.Add(v);
            if (v >= 6) slider.interactable = false;
        };
        Sheet.Drag(Sheet.At(slider.Node, 0.2f), new(140, 0), 20);
        Assert.Equal([2, 3, 4, 5, 6], heard);
        Assert.Equal(120, slider.Node[0].Width, 0.1);
        heard.Clear();
        slider.WholeNumbers = false;
        slider.DoValue(3, 0.1);
        Sheet.Step(10);
        Assert.True(heard.Count > 3);
        Assert.Equal(3, slider.Value);
    }

    [Fact]
    public void AScrollViewGlidesStopsAtItsEndsAndLetsBarsBe()
    {
        var scroll = Make(new ScrollRect(), 200, 300);
        var content = new Node("content", scroll.Node) { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0.5f, 1), SizeDelta = new(0, 900) };
        // A bar that only shows something lies in the finger's way.
        var bar = sheet.Node(content, "bar", 180, 800);
        bar.Add(new Image());
        bar.Add(new Slider { interactable = false });
        Sheet.Step();
        Sheet.Drag(Sheet.At(scroll.Node), new(0, 120), 6);
        Assert.True(content.AnchoredPosition.Y > 90);
        var released = content.AnchoredPosition.Y;
        Sheet.Step(20);
        Assert.True(content.AnchoredPosition.Y > released + 20);
        scroll.VerticalPosition = 0;
        Assert.Equal(600, content.AnchoredPosition.Y);
        Sheet.Drag(Sheet.At(scroll.Node), new(0, 100));
        Assert.True(content.AnchoredPosition.Y > 610);
        Sheet.Step(60);
        Assert.Equal(600, content.AnchoredPosition.Y, 0.01);
        // Content that loses its length must not leave the view empty.
        content.Height = 500;
        Sheet.Step();
        Assert.Equal(200, content.AnchoredPosition.Y, 0.01);
        content.Height = 100;
        Sheet.Step();
        Assert.Equal((0f, 1f), (content.AnchoredPosition.Y, scroll.VerticalPosition));
        content.Height = 900;
        bar.Height = 10;
        bar.AnchoredPosition = new(0, -150);
        var done = false;
        scroll.CenterOn(bar, 0.1, () => done = true);
        Sheet.Step(10);
        Assert.True(done);
        Assert.Equal(Sheet.At(scroll.Node).Y, Sheet.At(bar).Y, 0.1);
    }

    [Fact]
    public void WhatIsHiddenWhileItIsPulledComesBackInItsPlace()
    {
        var scroll = Make(new ScrollRect(), 200, 300);
        var content = new Node("content", scroll.Node) { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0.5f, 1), SizeDelta = new(0, 100) };
        Sheet.Step();
        Sheet.Drag(Sheet.At(scroll.Node), new(0, -120), release: false);
        Assert.True(content.AnchoredPosition.Y < -10);
        scroll.Node.SetActive(false);
        scroll.Node.SetActive(true);
        Sheet.Step();
        Assert.Equal(0, content.AnchoredPosition.Y, 0.01);
    }

    [Fact]
    public void AListInsideAListScrollsTheWayTheFingerGoes()
    {
        Node Strip(Node parent, bool sideways, float width, float height)
        {
            var node = sheet.Node(parent, "scroll", width, height);
            node.Add(new Image());
            node.Add(new ScrollRect { Horizontal = sideways, Vertical = !sideways });
            return new Node("content", node) { AnchorMin = new(0, 1), AnchorMax = new(0, 1), Pivot = new(0, 1), SizeDelta = new(900, 900) };
        }
        var outer = Strip(sheet.Root, false, 300, 300);
        var inner = Strip(outer, true, 280, 200);
        inner.Parent!.AnchoredPosition = new(-300, 310);
        Sheet.Step();
        Sheet.Drag(Sheet.At(inner.Parent), new(-100, 10));
        Assert.True(inner.AnchoredPosition.X < -80 && outer.AnchoredPosition.Y == 0);
        Sheet.Step(60);
        Sheet.Drag(Sheet.At(inner.Parent), new(5, 60));
        Assert.True(outer.AnchoredPosition.Y > 40);
    }

    [Fact]
    public void AHoleInAMaskLetsTouchesThrough()
    {
        var hits = 0;
        var button = Make(new Button(), 100, 50, 300);
        button.onClick = () => hits++;
        var other = Make(new Button(), 100, 50, -300);
        other.onClick = () => hits += 10;
        var guide = sheet.Node(sheet.Root, "guide", 720, 1280);
        var area = sheet.Node(guide, "hole", 10, 10).Add(new UnmaskArea());
        sheet.Node(guide, "mask", 720, 1280).Add(new HoleMask());
        area.Fit(button.Node, 5);
        Assert.Equal(new Vector2(110, 60), area.Node.Size);
        Sheet.Tap(button.Node);
        Sheet.Tap(other.Node);
        Assert.Equal(1, hits);
    }

    [Theory]
    [InlineData(FillMethod.Horizontal, 0, 0.25f, 25 * 100)]
    [InlineData(FillMethod.Vertical, 1, 0.5f, 50 * 100)]
    [InlineData(FillMethod.Radial, 2, 0.25f, 25 * 100)]
    [InlineData(FillMethod.Radial, 0, 0.625f, 62.5f * 100)]
    [InlineData(FillMethod.Radial, 1, 1f, 100 * 100)]
    public void AFilledImageCoversItsPart(FillMethod method, int origin, float amount, float area)
    {
        sheet.Node(sheet.Root, "i", 100, 100).Add(new Image { Type = ImageType.Filled, FillMethod = method, FillOrigin = origin, FillAmount = amount });
        GameEngine.Draw(sheet.List);
        var v = sheet.List.Vertices;
        var drawn = 0f;
        for (var i = 0; i < sheet.List.Indices.Length; i += 3)
        {
            Vector2 a = v[sheet.List.Indices[i]].Position, b = v[sheet.List.Indices[i + 1]].Position, c = v[sheet.List.Indices[i + 2]].Position;
            drawn += MathF.Abs((b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X)) / 2;
        }
        Assert.Equal(area, drawn, 1f);
    }
}
