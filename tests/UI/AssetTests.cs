namespace Halvost.Tests.UI;

public class AssetTests : IDisposable
{
    readonly Func<string, ValueTask<object?>> before = AssetMgr.Source;
    readonly Dictionary<string, TaskCompletionSource<object?>> loads = [];
    readonly Dictionary<string, int> asked = [];
    readonly AssetMgr assets;
    int disposed;

    public AssetTests()
    {
        GameEngine.Reset();
        assets = SingletonRegistry.Create<AssetMgr>();
        AssetMgr.Source = path =>
        {
            asked[path] = asked.GetValueOrDefault(path) + 1;
            return new((loads[path] = new()).Task);
        };
    }

    public void Dispose() => AssetMgr.Source = before;

    sealed class Thing(AssetTests tests) : IDisposable
    {
        public void Dispose() => tests.disposed++;
    }

    void Arrive(string path, object? asset)
    {
        loads[path].SetResult(asset);
        GameEngine.Step(0.01);
    }

    [Fact]
    public void AnAssetLivesAsLongAsItsUsers()
    {
        var first = assets.PreCacheAsset(["a", "a", "b", ""]);
        var second = assets.PreCacheAsset("a");
        Assert.True(second.IsDone);
        Arrive("a", new Thing(this));
        Assert.Equal((0.5f, false, 2, 1), (first.Progress, first.IsDone, assets.UsersOf("a"), asked["a"]));
        // Let go before it has come: it is given up when it does.
        assets.ReleaseAsset("b");
        Arrive("b", new Thing(this));
        Assert.Equal((true, 0, 1), (first.IsDone, assets.UsersOf("b"), disposed));
        assets.ReleaseAssets(["a", "a"]);
        Assert.Equal((0, 2), (assets.Count, disposed));
        Assert.True(assets.PreCacheAsset((IEnumerable<string>?)null).IsDone);
    }

    [Fact]
    public void AFailureIsTriedAgainAndEndsTheWait()
    {
        var loading = assets.PreCacheAsset("gone");
        for (var i = 0; i < 4; i++) Arrive("gone", null);
        Assert.Equal((true, 4, 0), (loading.IsDone, asked["gone"], assets.Count));
    }

    [Fact]
    public void InstancesComeOnceTheTemplateIsThereAndAreUsedAgain()
    {
        Assert.Null(assets.GetGameObject("cell", 2));
        Assert.Null(assets.GetGameObject("cell", 2));
        Assert.Equal(1, asked["cell"]);
        var made = 0;
        Arrive("cell", new AssetTemplate(under => new Node($"cell{made++}", under)));
        var taken = Enumerable.Range(0, 3).Select(_ => assets.GetGameObject("cell", 2)!).ToList();
        Assert.All(taken, n => Assert.True(n.ActiveSelf));
        foreach (var node in taken) assets.ReturnGameObject("cell", node);
        Assert.Equal((2, 1), (assets.AssetParent.ChildCount, taken.Count(n => n.IsDestroyed)));
        Assert.Throws<InvalidOperationException>(() => assets.ReturnGameObject("cell", taken[0]));
    }
}
