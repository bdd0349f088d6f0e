using System.Reflection;

namespace Halvost.Rules;

/// <summary>The class is this kind of stage, of relic... It is found by itself.</summary>
[AttributeUsage(AttributeTargets.Class)]
public abstract class KindAttribute<TKind>(TKind kind) : Attribute where TKind : struct, Enum
{
    /// <summary>The marked classes that derive from a type of the same assembly.</summary>
    public static Dictionary<TKind, Type> Find(Type of) =>
        (from type in of.Assembly.GetTypes() where type.IsSubclassOf(of) let mark = type.GetCustomAttribute<KindAttribute<TKind>>() where mark is not null select (mark.Kind, type)).ToDictionary();

    TKind Kind => kind;

    /// <summary>For the start of the game: a kind that was forgotten is not to be found when somebody meets it.</summary>
    public static void ExpectAll(Dictionary<TKind, Type> found, string what)
    {
        foreach (var kind in Enum.GetValues<TKind>())
            if (!found.ContainsKey(kind)) throw new InvalidOperationException($"{kind}: no {what} has its mark");
    }
}

public sealed class StageAttribute(StageType type) : KindAttribute<StageType>(type);

public sealed class RelicAttribute(RelicType type) : KindAttribute<RelicType>(type);
