namespace Halvost.App;

/// <summary>What everything that moves costs in a frame, drawing included.</summary>
static class MotionBench
{
    static readonly DrawList list = new();

    static Node Stage()
    {
        GameEngine.Reset();
        GameFiles.Open();
        var sheet = new Node("sheet");
        sheet.Add(new Canvas { Camera = new Node("camera").Add(new Camera()) });
        return sheet;
    }

    static void Step() => GameEngine.Step(1.0 / 60);

    static void Frame()
    {
        Step();
        GameEngine.Draw(list);
    }

    [Bench("1000 tweens")]
    static void Tweens()
    {
        var sheet = Stage();
        for (var i = 0; i < 1000; i++)
            new Node("n", sheet).DoAnchorPos(new(i % 300, i / 3f), 0.3 + i % 50 * 0.02).SetLoops(-1, backAndForth: true);
        Bench.Time("1000 running tweens", Step, 300);
    }

    [Bench("40 figures")]
    static void Figures()
    {
        var sheet = Stage();
        (string, string)[] kinds = [("hero", "knight"), ("hero", "goblin"), ("blob", "slime"), ("beast", "fox")];
        for (var i = 0; i < 40; i++)
        {
            var figure = new Node("figure", sheet) { AnchoredPosition = new(i % 8 * 80 - 300, i / 8 * 150 - 300) }.Add(new FigureGraphic());
            figure.Load(kinds[i % 4].Item1, kinds[i % 4].Item2);
            figure.SetAnimation(0, "run", true)!.TrackTime = i * 0.03;
        }
        Bench.Time("40 animated figures", Frame, 200);
        Bench.Print("40 animated figures, draw calls", list.Batches.Count, "calls");
    }

    [Bench("2000 particles")]
    static void Particles()
    {
        var sheet = Stage();
        for (var i = 0; i < 20; i++)
        {
            var source = new Node("source", sheet) { AnchoredPosition = new(i % 5 * 120 - 240, i / 5 * 200 - 300) };
            source.Add(new ParticleGraphic { Style = ParticleStyle.Parse("sprite=effect/puff rate=100 burst=100 life=.99-1.01 speed=40-90 gravity=-60 size=20>4 spin=90") });
        }
        for (var i = 0; i < 120; i++) Step();
        Bench.Time("2000 particles", Frame, 100);
    }
}
