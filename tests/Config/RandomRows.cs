using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Halvost.Tests.Config;

/// <summary>Rows whose every field holds something, for tests that must not miss one.</summary>
sealed class RandomRows(int seed)
{
    static readonly long[] edges = [0, 1, -1, 127, 128, 16383, 16384, 1 << 21, 1 << 28, int.MaxValue, int.MinValue];

    readonly Random random = new(seed);

    /// <param name="number">Makes the key: numbers differ, so keys do.</param>
    public TableRecordBase Row(Type type, int number)
    {
        var row = Record(type);
        foreach (var key in Fields(type).Take(2))
        {
            if (key.PropertyType == typeof(int))
                key.SetValue(row, number);
            else if (key.PropertyType.IsEnum)
                key.SetValue(row, Enum.ToObject(key.PropertyType, number));
        }

        return row;
    }

    public static IEnumerable<PropertyInfo> Fields(Type type) => type
        .GetProperties(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
        .Where(p => p.SetMethod?.ReturnParameter.GetRequiredCustomModifiers().Contains(typeof(IsExternalInit)) == true);

    TableRecordBase Record(Type type)
    {
        var constructor = type.GetConstructors().First(c => c.GetParameters() is not [{ ParameterType.Name: "TableByteReader" }]);
        var record = (TableRecordBase)constructor.Invoke(constructor.GetParameters().Select(p => p.DefaultValue).ToArray());
        foreach (var field in Fields(type))
            field.SetValue(record, Value(field.PropertyType));
        return record;
    }

    object Value(Type type)
    {
        if (type.IsEnum)
            return Enum.ToObject(type, random.Next(200));
        if (type.IsAssignableTo(typeof(TableRecordBase)))
            return Record(type);
        if (type.IsGenericType)
        {
            var arguments = type.GetGenericArguments();
            var collection = Activator.CreateInstance(type)!;
            for (var i = random.Next(4); i > 0; i--)
            {
                if (collection is IList list)
                    list.Add(Value(arguments[0]));
                else
                    ((IDictionary)collection)[arguments[0] == typeof(string) ? $"k{i}" : arguments[0].IsEnum ? Enum.ToObject(arguments[0], i) : i] = Value(arguments[1]);
            }

            return collection;
        }

        return type.Name switch
        {
            nameof(Int32) => (int)edges[random.Next(edges.Length)],
            nameof(Int64) => random.NextInt64(long.MinValue, long.MaxValue) >> random.Next(64),
            nameof(Single) => random.NextSingle() * 1000,
            nameof(Boolean) => random.Next(2) == 0,
            nameof(String) => new string[] { "", "a,b", "攻击 {0}\\n", "Ünïcode 👍" }[random.Next(4)],
            nameof(BigInteger) => BigInteger.Pow(random.Next(-9, 10), random.Next(1, 80)),
            nameof(Vector2) => new Vector2(random.NextSingle(), -1.5f),
            nameof(Vector3) => new Vector3(1, random.NextSingle(), 0),
            _ => throw new NotSupportedException(type.Name),
        };
    }
}
