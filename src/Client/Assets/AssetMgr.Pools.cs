namespace Halvost.Game;

public sealed partial class AssetMgr
{
    const string FloatFolder = "Assets/Res/Prefabs/UI/UIFloat/";
    const string FloatNum = FloatFolder + "FloatPropNum.prefab", FloatEquipment = FloatFolder + "FloatEquipment.prefab";

    /// <summary>Instances made ahead when a pool is first asked.</summary>
    const int Warm = 5;

    readonly Dictionary<string, ObjectPool<Node>> gameObjectPools = [];

    /// <summary>Idle instances lie here, unseen.</summary>
    public Node AssetParent { get; private set; } = null!;

    /// <summary>
    /// An active instance of a template, or none while the template is not there: then its loading has begun. Who cannot
    /// do without waits for <see cref="PreCacheAsset(string)"/> first.
    /// </summary>
    /// <param name="max">Most idle instances; the first to ask decides.</param>
    public Node? GetGameObject(string path, int max)
    {
        if (path.Length == 0) return null;
        if (UsersOf(path) == 0)
        {
            if (!cachingAssets.ContainsKey(path)) PreCacheAsset(path);
            // What lies in the package is there at once.
            if (UsersOf(path) == 0) return null;
        }
        if (!gameObjectPools.ContainsKey(path)) PreloadGameObject(path, Warm, max);
        return gameObjectPools.TryGetValue(path, out var pool) ? pool.Take() : null;
    }

    /// <summary>Back to the pool it came from.</summary>
    public void ReturnGameObject(string path, Node instance)
    {
        if (instance.IsDestroyed) return;
        if (!gameObjectPools.TryGetValue(path, out var pool)) throw new InvalidOperationException($"There is no pool of {path}");
        pool.Return(instance);
    }

    public void PreloadGameObject(string path, int count, int max)
    {
        if (LoadCacheAsset<AssetTemplate>(path) is not { } template) return;
        if (!gameObjectPools.TryGetValue(path, out var pool))
            gameObjectPools.Add(path, pool = new(() => template.Create(AssetParent), Take, Rest, static n => n.Destroy(), count, max));
        pool.Warm(count);
    }

    static void Take(Node instance) => instance.SetActive(true);

    void Rest(Node instance)
    {
        instance.SetActive(false);
        instance.SetParent(AssetParent);
    }

    /// <summary>Plays an effect at a world position; it returns to its pool by itself. None while it cannot be loaded.</summary>
    public UIEffectView? CreateUIEffect(string path, Node parent, Vector2 position, float scale = 1, Action? onOver = null)
    {
        if (GetGameObject(path, 10) is not { } node) return null;
        node.SetParent(parent);
        node.WorldPosition = position;
        node.LocalScale = new(scale);
        var view = node.GetOrAdd<UIEffectView>();
        view.Init(path, onOver);
        return view;
    }

    // ---- what flies over the windows ----

    static string FloatPath(PropsType type) => FloatFolder + type switch
    {
        PropsType.Drill or PropsType.Pickaxe or PropsType.Bomb => "FloatMine.prefab",
        PropsType.Gem => "FloatGem.prefab",
        PropsType.Gold => "FloatGold.prefab",
        _ => "FloatGear.prefab",
    };

    public Node? GetFloatItem(PropsType type) => GetGameObject(FloatPath(type), 100);
    public void ReturnFloatItem(PropsType type, Node item) => ReturnGameObject(FloatPath(type), item);
    public Node? GetFloatNumItem() => GetGameObject(FloatNum, 20);
    public void ReturnFloatNumItem(Node item) => ReturnGameObject(FloatNum, item);
    public Node? GetFloatEquipmentItem() => GetGameObject(FloatEquipment, 20);
    public void ReturnFloatEquipmentItem(Node item) => ReturnGameObject(FloatEquipment, item);
}
