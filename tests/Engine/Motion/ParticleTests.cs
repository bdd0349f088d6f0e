namespace Halvost.Tests.Engine;

public class ParticleTests
{
    readonly Node sheet = new("sheet");
    readonly DrawList list = new();

    public ParticleTests()
    {
        GameEngine.Reset();
        Atlas.Use(new SilentTextures());
        sheet.Add(new Canvas { Camera = new Node("camera").Add(new Camera()) });
    }

    int Draw(double seconds)
    {
        for (var n = (int)Math.Round(seconds * 50); n > 0; n--) GameEngine.Step(0.02);
        GameEngine.Draw(list);
        return list.Vertices.Length;
    }

    [Fact]
    public void ASourceBurstsEmitsStopsAndClears()
    {
        var source = new Node("source", sheet).Add(new ParticleGraphic { Style = ParticleStyle.Parse("burst=5 rate=10 life=1 speed=50 size=10") });
        Assert.Equal(5 * 4, Draw(0.02));
        Draw(0.9);
        Assert.InRange(source.Count, 13, 15);
        source.IsEmitting = false;
        Draw(1.1);
        Assert.True(source.IsOver);
        source.Burst(3);
        Assert.Equal(3 * 4, Draw(0.02));
        source.Speed = 0;
        Draw(5);
        Assert.Equal(3, source.Count);
        source.Clear();
        Assert.Equal(0, Draw(0));
    }

    [Fact]
    public void ATrailFollowsAndFades()
    {
        var node = new Node("arrow", sheet);
        node.Add(new TrailGraphic { Seconds = 0.2f });
        node.DoAnchorPosX(300, 0.4).SetEase(Ease.Linear);
        Assert.True(Draw(0.2) > 20);
        node.SetActive(false);
        node.SetActive(true);
        Assert.Equal(0, Draw(0));
        Assert.Equal(0, Draw(1));
    }

    [Fact]
    public void AnEffectEndsGoesToItsPoolAndTells()
    {
        Effects.Read("e.txt", "effect puff\n  particles burst=4 life=.2 size=10\n  picture sprite=x size=50 clip=alpha 1>0 0.3");
        var over = 0;
        var first = Effects.Play("effect/puff", sheet, new(10, 10), onOver: () => over++);
        Assert.Null(Effects.Play("none", sheet));
        Assert.True(Draw(0.1) >= 16);
        Assert.Equal(0, Draw(0.4));
        Assert.Equal((1, 1), (over, sheet.ChildCount + 1));
        Assert.Same(first, Effects.Play("puff", sheet));
        Assert.Contains("f.txt(2)", Assert.Throws<FormatException>(() => Effects.Read("f.txt", "effect a\nparticles sizze=3")).Message);
    }

    [Fact]
    public void TheTileMapGrowsDownwardAndDrawsWhatItsMaskShows()
    {
        var map = new Node("map", sheet) { AnchoredPosition = new(-300, 0) }.Add(new TileMap { Columns = 6 });
        var tile = new Sprite("tile", new(100), new Pixels());
        for (var y = 0; y > -1000; y--)
            for (var x = 0; x < 6; x++) map.SetTile(0, x, y, tile);
        map.SetTile(2, 3, -2, tile);
        Assert.True(map.HasTile(2, 3, -2));
        Assert.False(map.HasTile(1, 3, -2) || map.HasTile(0, 9, 0));
        Assert.Equal((3, -2), map.WorldToCell(map.CellToWorld(3, -2)));
        map.Mask = new Node("mask", sheet) { SizeDelta = new(600, 200), AnchoredPosition = new(0, -100) };
        Assert.Equal((12 + 1) * 4, Draw(0.02));
        map.Mask.AnchoredPosition = new(0, -300);
        map.ClearAbove(-4);
        Assert.Equal(6 * 4, Draw(0.02));
        map.SetTile(0, 0, -4, null);
        Assert.Equal(5 * 4, Draw(0.02));
    }

    sealed class Pixels : IPixelSource
    {
        public int Width => 4;
        public int Height => 4;
        public void Read(Span<byte> rgba) => rgba.Fill(255);
    }
}
