using System.Collections.Concurrent;
using System.Reflection;
using Google.Protobuf;
using Google.Protobuf.Collections;

namespace Buf;

/// <summary>The lists of items that a message carries, whatever it is about.</summary>
public static class ItemLists
{
    static readonly ConcurrentDictionary<Type, PropertyInfo[]> lists = new();

    /// <summary>Lists of costs hold positive amounts, like those of gains; a list of deltas holds signed ones.</summary>
    public static IEnumerable<(RepeatedField<DeltaProps> Items, bool AreCosts)> In(IMessage message)
    {
        foreach (var list in lists.GetOrAdd(message.GetType(), t => [.. t.GetProperties().Where(p => p.PropertyType == typeof(RepeatedField<DeltaProps>))]))
            if (list.GetValue(message) is RepeatedField<DeltaProps> { Count: > 0 } items) yield return (items, list.Name == nameof(S2CMsgPropsDatUpdate.CostDatas));
    }
}
