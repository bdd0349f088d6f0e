using Halvost.App;
using Halvost.Engine;
using Halvost.Engine.Desktop;
using Halvost.Game;

namespace Halvost.Tests.Gallery;

/// <summary>Opens every entry of the gallery with the game's real content, closes it and opens it again.</summary>
public sealed class GalleryWalkTests : IDisposable
{
    readonly Studio studio = new(360, 640);
    readonly List<string> faults = [];
    string at = "";

    public void Dispose()
    {
        studio.Dispose();
        GameEngine.Reset();
    }

    void Listen(string text, string trace, LogLevel level)
    {
        if (level >= LogLevel.Error) faults.Add($"{at}: {text}\n{trace}");
    }

    [Fact]
    public void EveryEntryOpensClosesAndOpensAgain()
    {
        GameFiles.Refresh();
        string[] languages = ["en", "zh", "ko"];
        var turn = 0;
        foreach (var entry in GalleryEntry.All.Values)
        {
            at = entry.Name;
            GameEngine.Reset();
            Log.MessageReceived += Listen;
            GameFiles.Open();
            var language = languages[turn++ % languages.Length];
            for (var round = 1; round <= 2; round++)
            {
                at = $"{entry.Name}, {language}, round {round}";
                var stage = GalleryStage.Open(entry, language);
                if (!Studio.Play(() => stage.IsSettled)) faults.Add($"{at}: never ready");
                studio.Draw();
                WindowManager.CloseAll();
                stage.Close();
                for (var i = 0; i < 30; i++) GameEngine.Step(1.0 / 60);
            }
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults.Take(20)));
    }
}
