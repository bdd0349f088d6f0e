namespace Halvost.Battle;

/// <summary>Where the parts of one battle find each other, and the order in which they run.</summary>
public sealed class BattleServiceMgr : IDisposable
{
    readonly List<IBattleService> services = [];
    readonly Dictionary<Type, IBattleService> instances = [];
    bool isDisposing;

    public IReadOnlyList<IBattleService> Services => services;

    /// <summary>Whoever held the interface before is replaced, also in the order.</summary>
    public void RegisterService<T>(T instance) where T : class, IBattleService
    {
        if (instances.TryGetValue(typeof(T), out var old)) services[services.IndexOf(old)] = instance;
        else services.Add(instance);
        instances[typeof(T)] = instance;
    }

    public T GetService<T>() where T : class, IBattleService => (T)GetService(typeof(T));

    public object GetService(Type type) =>
        instances.TryGetValue(type, out var service) ? service : throw new InvalidOperationException($"Service {type.Name} is not registered");

    /// <summary>Null where a battle can do without.</summary>
    public T? FindService<T>() where T : class, IBattleService => instances.GetValueOrDefault(typeof(T)) as T;

    public void Update(double deltaTime)
    {
        for (var i = 0; i < services.Count; i++) services[i].Update(deltaTime);
    }

    public void UpdateView(double deltaTime)
    {
        for (var i = 0; i < services.Count; i++) services[i].UpdateView(deltaTime);
    }

    public void Clear()
    {
        for (var i = 0; i < services.Count; i++) services[i].Clear();
    }

    public void Dispose()
    {
        // The runner is one of its own services.
        if (isDisposing) return;
        isDisposing = true;
        foreach (var service in services) service.Dispose();
        services.Clear();
        instances.Clear();
        isDisposing = false;
    }
}
