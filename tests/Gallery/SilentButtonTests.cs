using Halvost.App;
using Halvost.Engine.Desktop;
using Halvost.Tests.UI;

namespace Halvost.Tests.Gallery;

/// <summary>Whoever taps a button sees that something happens: a picture, a word, a window, a question to the server.</summary>
[Trait("Kind", "slow")]
public sealed class SilentButtonTests : IDisposable
{
    const int Parts = 4, Moment = 30;

    /// <summary>
    /// What is chosen already, an empty place, a count at its end, a place in a ranking where nobody stands, signs of a fight, what says itself when it opens, a log
    /// without news, and what only shows the kit.
    /// </summary>
    static readonly string[] quiet =
    [
        "Select", "UIReSearch/BtnIcon", "UIPetInfo/Rarity", "UISkillInfo/Rarity", "UIUserInfo/Rarity", "LanguageList", "UIPlayerDeco/Bg", "UIRelicCollect/Bg", "UIEquipment/Equip", "UIGuildMgr/Info", "UIGuildTree/Info", "UIUserInfo/Name", "UIUserInfo/Uid",
        "/Lock ", "Support", "UIArenaBattle/", "UIDragonFight/", "UIForm/", "UIKit",
        "UIFarmPlantAndSeed/NormalSeedCount", "UIFarmPlantAndSeed/Add", "UIReSearchTicket/Add", "UIMineVip/Add", "/LockTip ", "/WarteWait ", "UISdkLog/Refresh", "UISkills/Equip", "UIPet/Bg",
    ];

    static readonly List<RaycastHit> hits = [];

    readonly EventGroup events = new();
    GalleryStage? stage;
    int answers;

    /// <summary>Found once, and thrown by each case: while the cases are looked for it would hide them all.</summary>
    static readonly Exception? contentFault = Record.Exception(GameFiles.Refresh);

    public SilentButtonTests()
    {
        if (contentFault is not null) throw contentFault;
        GameEngine.Reset();
        Atlas.Use(new SilentTextures());
        GameFiles.Open();
    }

    public void Dispose() => GameEngine.Reset();

    public static TheoryData<int> Shares => [.. Enumerable.Range(0, Parts)];

    [Theory, MemberData(nameof(Shares))]
    public void EachButtonAnswers(int share)
    {
        var tapped = new HashSet<string>();
        var silent = new List<string>();
        foreach (var entry in GalleryEntry.All.Values.Where((entry, i) => i % Parts == share && !entry.Name.StartsWith("film", StringComparison.Ordinal)))
        {
            Open(entry);
            while (Next(tapped) is var (name, button))
            {
                tapped.Add(name);
                var earlier = Sight.OfAll();
                Step(Moment);
                var before = Sight.OfAll();
                answers = 0;
                Input.Press(Field.At(button));
                Step(1);
                Input.Release(Field.At(button));
                Step(Moment);
                var after = Sight.OfAll();
                // What moves anyway is no answer, nor is what goes on in the windows behind.
                var own = name[..(name.IndexOf('/') + 1)];
                if (answers > 0 || before.Keys.Union(after.Keys).Any(part => (part.StartsWith(own, StringComparison.Ordinal) || !part.Contains('/')) && before.GetValueOrDefault(part) is var was && was == earlier.GetValueOrDefault(part) && was != after.GetValueOrDefault(part)))
                {
                    Close();
                    Open(entry);
                }
                else if (!Array.Exists(quiet, name.Contains)) silent.Add($"{entry.Name}: {name}");
            }
            Close();
        }
        Assert.True(tapped.Count > 200, $"{tapped.Count}");
        Assert.True(silent.Count == 0, string.Join('\n', silent));
    }

    void Open(GalleryEntry entry)
    {
        stage = GalleryStage.Open(entry, "en");
        Studio.Play(() => stage.IsSettled, () => stage.IsPrepared);
        Step(Moment);
        events.AddListener<ShowCommonTipsEvent>(_ => answers++);
        events.AddListener<ShowConfirmEvent>(_ => answers++);
        events.AddListener<GameQuitEvent>(_ => answers++);
        if (NetworkMgr.Exists && NetworkMgr.Inst.StandIn is { } server) NetworkMgr.Inst.StandIn = request =>
        {
            // The battle reports, and the winged chest is looked for.
            if (request is not (C2SMainStageUpdate or C2SGenFlyChest)) answers++;
            return server(request);
        };
    }

    void Close()
    {
        events.Clear();
        WindowManager.CloseAll();
        stage!.Close();
        Step(20);
    }

    static void Step(int frames)
    {
        for (var i = 0; i < frames; i++) GameEngine.Step(1.0 / 60);
    }

    /// <summary>The next kind of button that a finger reaches.</summary>
    static (string Name, Node Node)? Next(HashSet<string> tapped)
    {
        foreach (var window in WindowManager.Stack.Where(window => window is { IsOpen: true, IsPrepared: true }))
            foreach (var button in Home.MonkeyTests.Buttons(window.Root))
                if ($"{window.GetType().Name}/{button.Name} {button.Get<Image>()?.Shown?.Name}" is var name && !tapped.Contains(name) && !IsAtRest(button) && IsReached(button)) return (name, button);
        return null;
    }

    /// <summary>A tab that is open, or what is grey.</summary>
    static bool IsAtRest(Node button)
    {
        if (button.Find("On") is { ActiveSelf: true } || IsSelected(button) || IsSelected(button.Parent!)) return true;
        var images = new List<Image>();
        button.GetInChildren(images);
        return images.Exists(image => image.Node.IsActive && image.Shown?.Name.Contains("gray", StringComparison.Ordinal) == true);
    }

    static bool IsSelected(Node cell) => cell.Find("Select") is { ActiveSelf: true, LocalScale.X: > 0 };

    static bool IsReached(Node button)
    {
        var at = Field.At(button);
        hits.Clear();
        if (at.X >= 0 && at.Y >= 0 && at.X <= Screen.Width && at.Y <= Screen.Height) PointerSystem.RaycastAll(at, hits);
        for (var node = hits.Count > 0 ? hits[0].Node : null; node is not null; node = node.Parent)
            if (node == button) return true;
        return false;
    }
}
