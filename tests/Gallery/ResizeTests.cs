using Halvost.App;
using Halvost.Engine.Desktop;

namespace Halvost.Tests.Gallery;

public sealed class ResizeTests : IDisposable
{
    static ResizeTests() => GameFiles.Refresh();

    public void Dispose() => GameEngine.Reset();

    /// <summary>The player changes the size of his window while he reads.</summary>
    [Theory, InlineData("guide-drag"), InlineData("guide-talk")]
    public void TheWordsOfALessonStayBesideWhatTheyAreAbout(string entry) => Assert.Equal(Words(entry, isChanged: false), Words(entry, isChanged: true));

    static float Words(string entry, bool isChanged)
    {
        GameEngine.Reset();
        GameFiles.Open();
        if (!isChanged) Screen.Resize(500, 1300);
        var stage = GalleryStage.Open(GalleryEntry.All[entry], "en");
        Assert.True(Studio.Play(() => stage.IsSettled, () => stage.IsPrepared));
        Screen.Resize(500, 1300);
        for (var i = 0; i < 3; i++) GameEngine.Step(1.0 / 60);
        var height = UniWindowHelper.GetWindow<UIGuide>()!.Comps.mDAnimDialogRange.Node.AnchoredPosition.Y;
        WindowManager.CloseAll();
        stage.Close();
        return height;
    }
}
