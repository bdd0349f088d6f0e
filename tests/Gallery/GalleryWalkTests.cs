using Halvost.App;
using Halvost.Engine.Desktop;

namespace Halvost.Tests.Gallery;

/// <summary>
/// Opens every entry of the gallery with the game's real content, closes it and opens it again, in all languages and
/// with a server that answers at once, in the next frame and late. Nothing may complain and nothing may be left behind.
/// </summary>
[Trait("Long", "")]
public sealed class GalleryWalkTests : IDisposable
{
    const int Rounds = 6;

    /// <summary>After it, every language has been shown, and pools hold what a round needs.</summary>
    const int WarmRounds = 3;

    /// <summary>The smallest of the five sizes, a little narrowed.</summary>
    const float SmallestText = 17;
    const long MemoryRoom = 1 << 20;

    /// <summary>No fight goes like the other: the pools of its effects grow until the wildest one has been.</summary>
    const int FightRoom = 200;

    /// <summary>What flies from the first enemy that falls keeps its pool.</summary>
    const int FightPools = 2;

    /// <summary>The bar of the main task keeps its tween from the first step that a fight brings it.</summary>
    const int FightTweens = 1;

    static readonly string[] languages = ["en", "zh", "ko"];
    static readonly int[] answerFrames = [0, 1, 20];

    readonly SkiaGlyphs glyphs = new();
    readonly DrawList list = new();
    readonly List<string> faults = [];
    string at = "";
    bool isFight;

    /// <summary>Found once, and thrown by each case: while the cases are looked for it would hide them all.</summary>
    static readonly Exception? contentFault = Record.Exception(GameFiles.Refresh);

    public GalleryWalkTests()
    {
        if (contentFault is not null) throw contentFault;
        GameEngine.Reset();
        // What is drawn is read and laid out as for a screen, but not painted.
        Atlas.Use(new SilentTextures());
        Glyphs.Source = glyphs;
        Screen.Resize(360, 640);
    }

    public void Dispose()
    {
        GalleryPlayer.AnswerFrames = 1;
        Glyphs.Source = new SilentGlyphs();
        glyphs.Dispose();
        GameEngine.Reset();
    }

    void Listen(string text, string trace, LogLevel level)
    {
        // A window without one of its texts looks finished to the game.
        if (level >= LogLevel.Error || text.StartsWith("GetLanguage Cfg Failed!", StringComparison.Ordinal)) faults.Add($"{at}: {text}\n{trace}");
    }

    public static TheoryData<string> Entries => [.. GalleryEntry.All.Keys];

    [Theory]
    [MemberData(nameof(Entries))]
    public void OpensClosesAndLeavesNothingBehind(string name)
    {
        var entry = GalleryEntry.All[name];
        Log.MessageReceived += Listen;
        GameFiles.Open();
        Census before = default;
        var references = 0;
        long memory = 0;
        for (var round = 0; round < Rounds && faults.Count == 0; round++)
        {
            Walk(entry, round);
            if (round != WarmRounds - 1) continue;
            before = Take();
            references = References;
            held = Held();
            memory = Memory();
        }
        if (faults.Count == 0)
        {
            at = name;
            var after = Take();
            if (after.Nodes > before.Nodes + (isFight ? FightRoom : 0) || after.Subscriptions > before.Subscriptions || after.Tweens > before.Tweens + (isFight ? FightTweens : 0) || after.Updated > before.Updated)
                faults.Add($"{at} leaves things behind: {before} became {after}; tweens: {string.Join(", ", GameEngine.RunningTweens)}");
            if (References > references + (isFight ? FightPools : 0)) faults.Add($"{at} keeps {References - references} references to assets: {string.Join(", ", Held().Except(held))}");
            var grown = Memory() - memory;
            if (grown > MemoryRoom) faults.Add($"{at} leaves {grown / 1024} KB behind");
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults.Take(20)));
    }

    void Walk(GalleryEntry entry, int round)
    {
        var language = languages[round % languages.Length];
        at = $"{entry.Name}, {language}, round {round + 1}";
        GalleryPlayer.AnswerFrames = answerFrames[round % answerFrames.Length];
        var stage = GalleryStage.Open(entry, language);
        if (!Studio.Play(() => stage.IsSettled, () => stage.IsPrepared)) faults.Add($"{at}: never ready");
        if (round < WarmRounds)
        {
            GameEngine.Draw(list);
            FindUnreadTexts();
        }
        isFight = BattleMgr.Exists;
        WindowManager.CloseAll();
        stage.Close();
        // What still flies arrives.
        for (var i = 0; i < 30; i++) GameEngine.Step(0.1);
    }

    /// <summary>A text that is cut, or shrunk below what can be read, needs fewer words in this language, or more room.</summary>
    void FindUnreadTexts()
    {
        var texts = new List<Text>();
        foreach (var window in WindowManager.Stack) window.Root.GetInChildren(texts);
        foreach (var text in texts)
        {
            if (!text.Node.IsActive || text.Value.Length == 0) continue;
            if (text.Overflow == TextOverflow.Shrink && text.ShownText.EndsWith('…') && !text.Value.EndsWith('…')) faults.Add($"{at}: {text.Node.Name} shows \"{text.ShownText}\" of \"{text.Value}\"");
            else if (text.ShownSize < SmallestText) faults.Add($"{at}: \"{text.Value}\" in {text.Node.Path} is drawn in size {text.ShownSize:0.#} instead of {text.FontSize}");
        }
    }

    HashSet<(string Path, int Users)> held = [];

    static HashSet<(string Path, int Users)> Held() => AssetMgr.Exists ? [.. AssetMgr.Inst.InUse] : [];

    static int References => AssetMgr.Exists ? AssetMgr.Inst.Users : 0;

    static long Memory()
    {
        // Twice: what has a finalizer goes the second time.
        for (var i = 0; i < 2; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
        return GC.GetTotalMemory(false);
    }

    static Census Take()
    {
        GameEngine.Step(0.1);
        return GameEngine.TakeCensus();
    }
}
