namespace Halvost.Tests.Engine;

public class FigureTests
{
    const string Text = """
        figure skin=plain
        bone root 0 0
        bone arm 10 -50 root
        slot body root
        slot hand arm hold=20,-50,0,0.5
        slot hurt1 root
        anim idle 1
          root y 0:0l 1:10
        anim run 0.5
          root y 0:20 1:20
        anim skill 0.4
          arm rot 0:90 1:90
          hand look 0:fist
        """;

    sealed class NoPixels : IPixelSource
    {
        public int Width => 2;
        public int Height => 2;
        public void Read(Span<byte> rgba) => rgba.Fill(255);
    }

    readonly List<string> told = [];
    readonly FigureGraphic figure;
    readonly Node sheet = new("sheet");

    public FigureTests()
    {
        GameEngine.Reset();
        Atlas.Use(new SilentTextures());
        Figures.Sprites = n => n.Contains("/bald/") || n.EndsWith(".0", StringComparison.Ordinal) || n.StartsWith("figure/broken", StringComparison.Ordinal) ? null : new(n, new(40), new NoPixels());
        Figures.Source = _ => new(Text);
        sheet.Add(new Canvas { Camera = new Node("camera").Add(new Camera()) });
        figure = new Node("figure", sheet).Add(new FigureGraphic());
    }

    static void Run(double seconds)
    {
        for (var n = (int)Math.Round(seconds * 50); n > 0; n--) GameEngine.Step(0.02);
    }

    /// <summary>Lowest and highest corner of what is drawn, in canvas units from the middle.</summary>
    static (int Quads, float Top) Draw()
    {
        var list = new DrawList();
        GameEngine.Draw(list);
        var top = float.MinValue;
        foreach (var v in list.Vertices) top = Math.Max(top, 640 - v.Position.Y);
        return (list.Vertices.Length / 4, top);
    }

    [Fact]
    public void BodyAnimationsMixUpperTracksCoverAndQueuesFollow()
    {
        figure.Load("any/dir/Test.asset", "", () => told.Add("loaded"));
        Assert.Equal(["loaded"], told);
        Run(0.5);
        Assert.Equal(5, figure.PointOf("root").Y, 0.5);
        figure.SetAnimation(0, "run", true);
        Run(0.04);
        Assert.InRange(figure.PointOf("root").Y, 7, 19);
        Run(0.1);
        Assert.Equal(20, figure.PointOf("root").Y, 0.01);

        figure.SetAnimation(1, "skill")!.OnComplete = () => told.Add("skill");
        figure.AddEmptyAnimation(1, 0.1, 0.4).OnComplete = () => told.Add("empty");
        Assert.Null(figure.SetAnimation(0, "dance"));
        Run(0.42);
        Assert.Equal(["loaded", "skill"], told);
        Run(0.2);
        Assert.Equal(["loaded", "skill", "empty"], told);
        Assert.Null(figure.Current(1));
        Assert.Equal("run", figure.Current(0)!.Name);
        figure.TimeScale = 0;
        var at = figure.Current(0)!.TrackTime;
        Run(1);
        Assert.Equal(at, figure.Current(0)!.TrackTime);
    }

    [Fact]
    public void PartsAreSwappedEmptiedAndGivenBack()
    {
        figure.Load("test");
        Assert.Equal(3, Draw().Quads);
        figure.SetAttachment("hand", (string?)null);
        Assert.Equal(2, Draw().Quads);
        figure.SetAttachment("hand", "held/weapon-3");
        figure.SetLook("hurt1", "0");
        Assert.Equal(2, Draw().Quads);
        figure.SetLook("hurt1", "1");
        figure.ResetAttachment("hand");
        Assert.Equal(3, Draw().Quads);
        figure.SetAttachment("nothing", "held/weapon-3");
        figure.FillStrength = 0.5f;
        Assert.Equal(3, Draw().Quads);
        var copy = figure.Node.Copy(sheet);
        Assert.Equal(6, Draw().Quads);
        Assert.NotSame(figure, copy.Get<FigureGraphic>());
    }

    [Fact]
    public void TheNewestRequestWins()
    {
        var slow = new TaskCompletionSource<string?>();
        Figures.Source = name => name == "slow" ? new(slow.Task) : new(Text);
        figure.Load("slow", "", () => told.Add("slow"));
        figure.Load("quick", "", () => told.Add("quick"));
        slow.SetResult(Text);
        Run(0.1);
        Assert.Equal(["quick"], told);
        Assert.Equal("quick", figure.Data!.Name);
    }

    [Fact]
    public void AMissingOrDamagedFigureIsOneLogLineAndAVisibleStandIn()
    {
        Figures.Source = name => new(name == "gone" ? null : "figure skin=x\nbone root 0 zero");
        figure.Load("gone", "red");
        Assert.Equal(1, Draw().Quads);
        Assert.Equal(1, Log.Count(LogLevel.Error));
        figure.Load("broken", "red");
        figure.Load("broken", "blue");
        Assert.Equal(1, Draw().Quads);
        Assert.Equal(2, Log.Count(LogLevel.Error));
        Assert.Null(figure.SetAnimation(0, "idle"));
    }

    [Fact]
    public void AnUnknownSkinFallsBackToTheUsualOne()
    {
        figure.Load("test", "bald");
        Assert.Equal("plain", figure.Skin);
        Assert.Equal(1, Log.Count(LogLevel.Error));
    }

    [Theory]
    [InlineData("bone", "(2): something is missing")]
    [InlineData("bone b 0 0 c", "(2): there is no bone c")]
    [InlineData("bone root 0 0\nslot s root\nanim a 0", "(4): an animation needs seconds")]
    [InlineData("bone root 0 0\nslot s root\nanim a 1\nroot rot 0:1 0:2", "(5): time 0 does not come after 0")]
    [InlineData("bone root 0 0\nslot s root\nanim a 1\nroot rot 0:1x", "(5): \"x\" is no way")]
    [InlineData("root rot 0:1", "(2): \"root\" says nothing here")]
    [InlineData("", "a figure needs")]
    public void AFaultNamesItsLine(string lines, string expected) =>
        Assert.Contains("f.txt" + (expected[0] == '(' ? expected : ""), Assert.Throws<FigureError>(() => FigureData.Read("f.txt", "figure skin=x\n" + lines)).Message);
}
