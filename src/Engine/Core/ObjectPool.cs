namespace Halvost.Engine;

/// <summary>Keeps returned objects for the next taker. Main thread only.</summary>
/// <param name="create">Makes an object when none is idle.</param>
/// <param name="capacity">Room made at the start; no objects.</param>
/// <param name="maxIdle">An object returned beyond it is destroyed.</param>
public sealed class ObjectPool<T>(
    Func<T> create, Action<T>? onTake = null, Action<T>? onReturn = null, Action<T>? onDestroy = null,
    int capacity = 10, int maxIdle = 10000) where T : class
{
    readonly Stack<T> idle = new(capacity);
    readonly HashSet<T> isIdle = new(capacity, ReferenceEqualityComparer.Instance);

    public int IdleCount => idle.Count;

    /// <summary>Taken and not returned.</summary>
    public int TakenCount { get; private set; }

    public T Take()
    {
        if (idle.TryPop(out var item))
            isIdle.Remove(item);
        else
            item = create();
        TakenCount++;
        onTake?.Invoke(item);
        return item;
    }

    public void Return(T item)
    {
        if (isIdle.Contains(item))
            throw new InvalidOperationException($"This {typeof(T).Name} has been returned already.");
        TakenCount--;
        onReturn?.Invoke(item);
        if (idle.Count < maxIdle)
        {
            isIdle.Add(item);
            idle.Push(item);
        }
        else
        {
            onDestroy?.Invoke(item);
        }
    }

    /// <summary>Makes objects until so many are idle.</summary>
    public void Warm(int count)
    {
        for (count = Math.Min(count, maxIdle); idle.Count < count;)
        {
            var item = create();
            onReturn?.Invoke(item);
            isIdle.Add(item);
            idle.Push(item);
        }
    }

    /// <summary>Destroys the idle objects.</summary>
    public void Clear()
    {
        isIdle.Clear();
        while (idle.TryPop(out var item))
            onDestroy?.Invoke(item);
    }
}
