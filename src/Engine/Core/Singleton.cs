using System.Reflection;

namespace Halvost.Engine;

public interface ISingleton
{
    void OnCreate(object? arg);
    void OnUpdate();
    void OnDestroy();
}

/// <summary>Base of the game's managers and services: <c>class DataMgr : Singleton&lt;DataMgr&gt;</c>, made by <see cref="SingletonRegistry.Create{T}"/>.</summary>
public abstract class Singleton<T> : ISingleton where T : Singleton<T>
{
    static T? instance;

    public static T Inst => instance ?? throw new InvalidOperationException($"{typeof(T).Name} does not exist.");

    public static bool Exists => instance is not null;

    public virtual void OnCreate(object? arg) { }
    public virtual void OnUpdate() { }
    public virtual void OnDestroy() { }

    internal static void Set(T? value) => instance = value;
}

/// <summary>Creates, updates and destroys the singletons of the game.</summary>
public static class SingletonRegistry
{
    static readonly List<Entry> entries = new(80);

    readonly record struct Entry(ISingleton Singleton, Action Unset);

    /// <summary>The singletons are updated in the order of these calls, from the next frame on when made during an update.</summary>
    public static T Create<T>(object? arg = null) where T : Singleton<T>, new()
    {
        if (Singleton<T>.Exists)
            throw new InvalidOperationException($"{typeof(T).Name} exists already.");
        var singleton = new T();
        Singleton<T>.Set(singleton);
        entries.Add(new(singleton, static () => Singleton<T>.Set(null)));
        singleton.OnCreate(arg);
        return singleton;
    }

    /// <summary>For kinds of singletons that are found rather than named.</summary>
    public static ISingleton Create(Type type) => (ISingleton)create.MakeGenericMethod(type).Invoke(null, BindingFlags.DoNotWrapExceptions, null, [null], null)!;

    static readonly MethodInfo create = typeof(SingletonRegistry).GetMethods().Single(m => m is { Name: nameof(Create), IsGenericMethod: true });

    public static void Destroy<T>() where T : Singleton<T>
    {
        if (!Singleton<T>.Exists)
            return;
        var index = entries.FindIndex(static e => e.Singleton is T);
        Destroy(entries[index].Singleton);
        entries[index].Unset();
        entries.RemoveAt(index);
    }

    /// <summary>Called by the engine's step. An exception is logged and the next singleton has its turn.</summary>
    public static void Update()
    {
        var count = entries.Count;
        for (var i = 0; i < count && i < entries.Count; i++)
        {
            var singleton = entries[i].Singleton;
            try { singleton.OnUpdate(); }
            catch (Exception e) { Log.Exception(e, singleton.GetType().Name); }
        }
    }

    /// <summary>Destroys all, the last created first. Each still finds the others while it clears up.</summary>
    public static void DestroyAll()
    {
        for (var i = entries.Count - 1; i >= 0; i--)
            Destroy(entries[i].Singleton);
        foreach (var entry in entries)
            entry.Unset();
        entries.Clear();
    }

    public static void Reset() => DestroyAll();

    static void Destroy(ISingleton singleton)
    {
        try { singleton.OnDestroy(); }
        catch (Exception e) { Log.Exception(e, singleton.GetType().Name); }
    }
}
