using System.Diagnostics;
using Halvost.Battle;
using Halvost.UI;

namespace Halvost.App;

static class BattleBench
{
    const double tick = 1.0 / 60;

    static BattleMgr Enter(Node? scene)
    {
        GameEngine.Reset();
        GameFiles.Open();
        GalleryPlayer.Enter(login => (login.StageData.CurMainStageId, login.StageData.CurMainStageWaveIndex) = (34, 0));
        var battle = SingletonRegistry.Create<BattleMgr>(scene);
        battle.EnterCurrentMainStage();
        return battle;
    }

    /// <summary>Whole waves without pictures, from the first step to the last death, again and again.</summary>
    [Bench("battle wave")]
    static void Wave()
    {
        var battle = Enter(null);
        var best = 0.0;
        for (var round = 0; round < 12; round++)
        {
            var (played, clock) = (0.0, Stopwatch.StartNew());
            for (var waves = 0; waves < 60; waves++)
            {
                battle.EnterCurrentMainStage();
                while (battle.Units.CurEnemies.Count > 0 && played < 36000)
                {
                    battle.Updater.Update(tick);
                    played += tick;
                }
            }
            best = Math.Max(best, played / clock.Elapsed.TotalSeconds);
        }
        Bench.Print("battle wave, faster than life", best, "times");
    }

    [Bench("battle scene")]
    static void Scene()
    {
        var before = Glyphs.Source;
        using var fonts = new SkiaGlyphs();
        Glyphs.Source = fonts;
        GameEngine.Reset();
        new Node("MainCamera").Add(new Camera());
        var list = new DrawList();
        // The reset of the game would take the camera along.
        GameFiles.Open();
        GalleryPlayer.Enter(login => (login.StageData.CurMainStageId, login.StageData.CurMainStageWaveIndex) = (34, 0));
        var battle = SingletonRegistry.Create<BattleMgr>(BattleScene.Create());
        void Frame()
        {
            if (battle.Units.CurEnemies.Count == 0) battle.EnterCurrentMainStage();
            GameEngine.Step(tick);
            GameEngine.Draw(list);
        }
        Bench.Time("battle scene in full fight", Frame);
        Bench.Print("battle scene, draw calls", list.Batches.Count, "calls");
        BattleRunSwitchEvent.SendEventMessage(BattleType.MainLine, false);
        for (var i = 0; i < 300; i++) Frame();
        Bench.Time("battle scene held", Frame);
        Glyphs.Source = before;
        GameEngine.Reset();
    }

    /// <summary>All that a player sees who only watches.</summary>
    [Bench("main page")]
    static void MainPage()
    {
        var before = Glyphs.Source;
        using var fonts = new SkiaGlyphs();
        Glyphs.Source = fonts;
        GameEngine.Reset();
        GameFiles.Open();
        var list = new DrawList();
        GalleryStage.Open(GalleryEntry.All["home"], "en");
        void Frame()
        {
            GameEngine.Step(tick);
            GameEngine.Draw(list);
        }
        for (var i = 0; i < 600; i++) Frame();
        Bench.Time("main page in full fight", Frame);
        Bench.Print("main page, draw calls", list.Batches.Count, "calls");
        BattleRunSwitchEvent.SendEventMessage(BattleType.MainLine, false);
        for (var i = 0; i < 300; i++) Frame();
        Bench.Time("main page at rest", Frame);
        BattleRunSwitchEvent.SendEventMessage(BattleType.MainLine, true);
        UniWindowHelper.OpenWindowAsync<UIPowerModel>();
        for (var i = 0; i < 300; i++) Frame();
        Bench.Time("power-saving screen, the fight going on", Frame);
        Glyphs.Source = before;
        GameEngine.Reset();
    }

    /// <summary>What a machine without a graphics driver pays on all its processors, a second of idle play.</summary>
    [Bench("painting")]
    static void Painting()
    {
        const int seconds = 5;
        GameEngine.Reset();
        GameFiles.Open();
        using var studio = new Studio();
        foreach (var (entry, name) in ((string, string)[])[("home", "main page in full fight"), ("pets", "a window")])
        {
            var stage = GalleryStage.Open(GalleryEntry.All[entry], "en");
            Play(5);
            var best = Enumerable.Range(0, 3).Min(_ => Play(seconds)) / seconds;
            Bench.Print($"{name}, painted by the processor", best * 100, "% of a core");
            WindowManager.CloseAll();
            stage.Close();
        }
        GameEngine.Reset();

        double Play(int seconds)
        {
            var before = Environment.CpuUsage.TotalTime;
            for (var frame = 0; frame < seconds * 60; frame++)
            {
                GameEngine.Step(tick);
                if (frame % DesktopHost.PaintedFrames == 0) studio.Draw();
            }
            return (Environment.CpuUsage.TotalTime - before).TotalSeconds;
        }
    }
}
