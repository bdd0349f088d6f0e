using System.Reflection;

namespace Halvost.Rules;

/// <summary>The class is this kind of stage. It is found by itself.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class StageAttribute(StageType type) : Attribute
{
    public StageType Type => type;

    /// <summary>The marked classes that derive from a type of the same assembly.</summary>
    public static Dictionary<StageType, Type> Find(Type kind) =>
        (from found in kind.Assembly.GetTypes() where found.IsSubclassOf(kind) let mark = found.GetCustomAttribute<StageAttribute>() where mark is not null select (mark.Type, found)).ToDictionary();
}
