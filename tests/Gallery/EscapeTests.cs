using Halvost.App;
using Halvost.Engine.Desktop;

namespace Halvost.Tests.Gallery;

/// <summary>The key ends what a touch would end, and nothing that is to be decided.</summary>
public sealed class EscapeTests : IDisposable
{
    static EscapeTests() => GameFiles.Refresh();

    public EscapeTests()
    {
        GameEngine.Reset();
        Atlas.Use(new SilentTextures());
        GameFiles.Open();
    }

    public void Dispose() => GameEngine.Reset();

    [Theory]
    [InlineData("board-stats"), InlineData("mine-rules"), InlineData("dungeon-rewards"), InlineData("outfits"), InlineData("outfits-bonus"), InlineData("summon-skills"), InlineData("market")]
    [InlineData("market-upgrade"), InlineData("farm-visit"), InlineData("confirm-plain"), InlineData("confirm-notice"), InlineData("settings-name"), InlineData("mail"), InlineData("arena-duel-leave"), InlineData("guild-member-actions")]
    [InlineData("dragon-rules"), InlineData("line-ups-family"), InlineData("guide-talk"), InlineData("market-income")]
    [InlineData("confirm", false), InlineData("boss-continue", false), InlineData("winged-chest", false), InlineData("arena-duel", false), InlineData("dragon-fight", false), InlineData("home", false), InlineData("board-new", false)]
    public void Escape(string entry, bool ends = true)
    {
        var stage = GalleryStage.Open(GalleryEntry.All[entry], "en");
        Studio.Play(() => stage.IsSettled, () => stage.IsPrepared);
        Step(240);
        var before = Buttons();
        Input.Push(new(InputKind.KeyDown, Key: Key.Escape));
        Step(1);
        EscapeKey.Update();
        Step(40);
        var gone = before.Except(Buttons()).ToList();
        WindowManager.CloseAll();
        stage.Close();
        Assert.True(gone.Count > 0 == ends, string.Join('\n', gone));
    }

    static void Step(int frames)
    {
        for (var i = 0; i < frames; i++) GameEngine.Step(1.0 / 60);
    }

    static List<string> Buttons()
    {
        List<Button> buttons = [];
        foreach (var window in WindowManager.Stack.Where(window => window is { IsOpen: true, IsCreated: true })) window.Root.GetInChildren(buttons);
        return [.. buttons.Where(button => button.Node.IsActive).Select(button => button.Node.Path)];
    }
}
