using Halvost.App;
using Halvost.Engine.Desktop;

namespace Halvost.Tests.Gallery;

public sealed class SceneryTests : IDisposable
{
    public SceneryTests()
    {
        GameFiles.Refresh();
        GameEngine.Reset();
        GameFiles.Open();
    }

    public void Dispose() => GameEngine.Reset();

    /// <summary>On large screens a picture can be larger than a page of the atlas.</summary>
    [Theory]
    [InlineData("home", 2560, 1440)]
    [InlineData("home", 1080, 2400)]
    [InlineData("plaza", 2560, 1440)]
    [InlineData("plaza", 1080, 2400)]
    public void LargePicturesAreDrawn(string entry, int width, int height)
    {
        using var studio = new Studio(width, height);
        var stage = GalleryStage.Open(GalleryEntry.All[entry], "en");
        Assert.True(Studio.Play(() => stage.IsSettled, () => stage.IsPrepared));
        var scenery = entry == "home" ? Mountains() : Picture("place/plaza");
        var with = studio.Draw().ToArray();
        scenery.SetActive(false);
        var without = studio.Draw();
        var changed = 0;
        for (var i = 0; i < with.Length; i += 4)
            if (Math.Abs(with[i] - without[i]) + Math.Abs(with[i + 1] - without[i + 1]) > 6) changed++;
        var strip = height * height * 9 / 16;
        Assert.InRange(changed, strip / (entry == "home" ? 40 : 4), with.Length / 4);
        WindowManager.CloseAll();
        stage.Close();
    }

    static Node Mountains()
    {
        var layers = new List<BattleSceneLayer>();
        BattleMgr.Inst.BattleGo!.GetInChildren(layers);
        return layers.Single(layer => layer.Node.Name == "10").Node;
    }

    static Node Picture(string name)
    {
        var pictures = new List<Image>();
        WindowManager.Desktop.GetInChildren(pictures);
        return pictures.Single(picture => picture.Sprite?.Name == name).Node;
    }
}
