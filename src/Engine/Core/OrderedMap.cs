namespace Halvost.Engine;

/// <summary>
/// A map that keeps the order of insertion: a replaced key keeps its place, a new one goes last.
/// For data whose order matters, which <see cref="Dictionary{K,V}"/> loses after the first removal.
/// </summary>
public class OrderedMap<K, V> : OrderedDictionary<K, V> where K : notnull
{
    public OrderedMap() { }
    public OrderedMap(int capacity) : base(capacity) { }
    public OrderedMap(IEnumerable<KeyValuePair<K, V>> items) : base(items) { }
}
