namespace Halvost.Game;

/// <summary>
/// The assets that several parts of the game share, counted by their users: a first user loads one, the last one to let
/// go gives it up. Beside them, pools of instances of templates.
/// </summary>
public sealed partial class AssetMgr : Singleton<AssetMgr>
{
    const int Retries = 3;

    /// <summary>Finds an asset by its path: null, or an exception, when it cannot be loaded.</summary>
    public static Func<string, ValueTask<object?>> Source { get; set; } = AssetSource.Load;

    readonly Dictionary<string, Held> cacheAssetHandles = [];

    /// <summary>Still loading, with the users who came so far.</summary>
    readonly Dictionary<string, Pending> cachingAssets = [];

    sealed class Held(object asset, int users)
    {
        public readonly object Asset = asset;
        public int Users = users;
    }

    sealed class Pending
    {
        public int Users = 1;
    }

    public override void OnCreate(object? arg)
    {
        AssetParent = new Node("AssetPool");
        AssetParent.SetActive(false);
    }

    public override void OnDestroy()
    {
        foreach (var held in cacheAssetHandles.Values) (held.Asset as IDisposable)?.Dispose();
        AssetParent.Destroy();
    }

    /// <summary>Users of an asset that is there; 0 for one that is not.</summary>
    public int UsersOf(string path) => cacheAssetHandles.TryGetValue(path, out var held) ? held.Users : 0;

    /// <summary>What is in use, and how often.</summary>
    public IEnumerable<(string Path, int Users)> InUse => cacheAssetHandles.Where(static h => h.Value.Users > 0).Select(static h => (h.Key, h.Value.Users));

    /// <summary>References of everybody together.</summary>
    public int Users => cacheAssetHandles.Values.Sum(static h => h.Users) + cachingAssets.Values.Sum(static p => p.Users);

    /// <summary>Assets held and being loaded.</summary>
    public int Count => cacheAssetHandles.Count + cachingAssets.Count;

    /// <summary>The asset, if it is there and of that kind. Never loads.</summary>
    public T? LoadCacheAsset<T>(string path) where T : class => cacheAssetHandles.TryGetValue(path, out var held) ? held.Asset as T : null;

    public AssetLoading PreCacheAsset(string path) => PreCacheAsset(path.Length == 0 ? [] : [path]);

    /// <summary>Becomes a user of each asset, however often it is named, and loads those that are not there yet.</summary>
    public AssetLoading PreCacheAsset(IEnumerable<string>? paths)
    {
        var loading = new AssetLoading();
        foreach (var path in (paths ?? []).Distinct())
        {
            if (path.Length == 0) continue;
            if (cacheAssetHandles.TryGetValue(path, out var held)) held.Users++;
            else if (cachingAssets.TryGetValue(path, out var pending)) pending.Users++;
            else
            {
                cachingAssets.Add(path, pending = new());
                loading.Begin();
                Load(path, pending, loading).Forget();
            }
        }
        loading.Seal();
        return loading;
    }

    async Task Load(string path, Pending pending, AssetLoading loading)
    {
        object? asset = null;
        for (var left = Retries; asset is null && left >= 0; left--)
            try { asset = await Source(path); }
            catch (Exception e) when (left > 0) { Log.Info($"{path}: {e.Message}; once more"); }
            catch (Exception e) { Log.Warn($"{path} cannot be loaded: {e.Message}"); }
        // Whoever asked may have let go meanwhile, and somebody else asked anew.
        if (cachingAssets.GetValueOrDefault(path) == pending)
        {
            cachingAssets.Remove(path);
            if (asset is not null) cacheAssetHandles.Add(path, new(asset, pending.Users));
        }
        else (asset as IDisposable)?.Dispose();
        loading.End();
    }

    public void ReleaseAsset(string path)
    {
        if (cachingAssets.TryGetValue(path, out var pending))
        {
            if (--pending.Users < 1) cachingAssets.Remove(path);
        }
        else if (cacheAssetHandles.TryGetValue(path, out var held) && --held.Users < 1)
        {
            cacheAssetHandles.Remove(path);
            (held.Asset as IDisposable)?.Dispose();
        }
    }

    /// <summary>Once for each time that a path is named.</summary>
    public void ReleaseAssets(IEnumerable<string>? paths)
    {
        foreach (var path in paths ?? []) ReleaseAsset(path);
    }
}

/// <summary>Ends when every asset has been loaded or given up.</summary>
public sealed class AssetLoading : Completion<bool>
{
    int begun, ended;
    bool isSealed;

    /// <summary>From 0 to 1.</summary>
    public float Progress => begun == 0 ? isSealed ? 1 : 0 : (float)ended / begun;

    internal void Begin() => begun++;

    internal void End()
    {
        ended++;
        Finish();
    }

    internal void Seal()
    {
        isSealed = true;
        Finish();
    }

    void Finish()
    {
        if (isSealed && ended == begun) TrySetResult(true);
    }
}
