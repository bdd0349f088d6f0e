namespace Halvost.Tests.UI;

public class ButtonTests
{
    readonly Dictionary<string, List<int>> told = new() { ["click"] = [], ["press"] = [], ["up"] = [], ["sound"] = [] };
    readonly EventGroup listeners = new();
    readonly UIButtonSuper button;
    readonly Node canvas;
    int frame;

    public ButtonTests()
    {
        GameEngine.Reset();
        canvas = new Node("canvas");
        canvas.Add(new Canvas { Camera = new Node("camera").Add(new Camera()) });
        var node = new Node("button", canvas) { SizeDelta = new(100, 100) };
        node.Add(new TouchArea());
        button = node.Add(new UIButtonSuper());
        button.onClick = () => told["click"].Add(frame);
        button.onPress = () => told["press"].Add(frame);
        button.onUp = () => told["up"].Add(frame);
        listeners.AddListener<ButtongSoundPlayEvent>(e => told["sound"].Add(frame));
    }

    void Run(int frames, double dt = 0.04)
    {
        for (var i = 0; i < frames; i++)
        {
            frame++;
            GameEngine.Step(dt);
        }
    }

    static void Tap()
    {
        Input.Press(new(360, 640));
        Input.Release(new(360, 640));
    }

    string Told(string what) => string.Join(" ", told[what]);

    [Fact]
    public void ATapClicksOnceAtOnceWithItsSoundAndSpringsBack()
    {
        Tap();
        Run(1);
        Assert.Equal(("1", "1", "1"), (Told("click"), Told("up"), Told("sound")));
        Run(30);
        Assert.Equal(Vector2.One, button.Node.LocalScale);
    }

    [Fact]
    public void QuickTapsMergeIntoOneClick()
    {
        button.m_CanDoubleClick = true;
        for (var i = 0; i < 3; i++)
        {
            Tap();
            Run(1, 0.03);
        }
        Run(5, 0.03);
        Assert.Equal("4", Told("click"));
    }

    [Theory]
    [InlineData(false, "8 10 12 14 16 18 20 22 24", "28")]
    [InlineData(true, "8", "28")]
    public void HoldingRepeatsUntilTheReleaseWhichAlsoClicks(bool once, string presses, string click)
    {
        button.m_CanLongPress = true;
        button.m_ResponseOnceByPress = once;
        Input.Press(new(360, 640));
        Run(25);
        Input.Release(new(360, 640));
        Run(8);
        Assert.Equal((presses, "26", click), (Told("press"), Told("up"), Told("click")));
    }

    [Fact]
    public void SlidingOffEndsTheHoldAndClicksNothing()
    {
        button.m_CanLongPress = true;
        Input.Press(new(360, 640));
        Run(3);
        Input.Move(new(600, 640));
        Run(20);
        Input.Release(new(600, 640));
        Run(5);
        Assert.Equal(("", "24", ""), (Told("press"), Told("up"), Told("click")));
        Assert.False(button.IsDraging);
    }

    [Fact]
    public void WhatCannotBeTouchedForgetsItsHoldAndItsClicks()
    {
        Input.Press(new(360, 640));
        Run(1);
        button.interactable = false;
        Run(1);
        Assert.False(button.IsDraging);
        Input.Release(new(360, 640));
        Run(1);
        button.interactable = true;
        button.m_CanDoubleClick = true;
        Tap();
        Run(1, 0.02);
        canvas.SetActive(false);
        canvas.SetActive(true);
        Run(10);
        Assert.Equal(("4", ""), (Told("up"), Told("click")));
    }

    /// <summary>Its window closes, or an answer ends what it offers, while it is held down.</summary>
    [Fact]
    public void WhatIsTakenFromTheFingerStandsUpAgain()
    {
        var plain = new Node("plain", canvas) { SizeDelta = new(100, 100), AnchoredPosition = new(0, 200) };
        plain.Add(new TouchArea());
        plain.Add(new Button());
        foreach (var node in (Node[])[button.Node, plain]) Hold(node, () => canvas.SetActive(false));
        Hold(button.Node, () => button.interactable = false);

        void Hold(Node node, Action take)
        {
            Input.Press(Field.At(node));
            Run(10);
            Assert.True(node.LocalScale.X < 0.95f);
            take();
            Run(1);
            Input.Release(Field.At(node));
            canvas.SetActive(true);
            Run(20);
            Assert.Equal(Vector2.One, node.LocalScale);
        }
    }

    [Fact]
    public void ASecondFingerIsIgnored()
    {
        Input.Press(new(360, 640));
        Run(1);
        var second = new PointerEvent { Id = 1 };
        PointerSystem.Execute(button.Node, PointerKind.Down, second);
        PointerSystem.Execute(button.Node, PointerKind.Up, second);
        Assert.Equal((-1, ""), (button.FingerId, Told("up")));
    }
}
