namespace Halvost.Server;

/// <summary>Every handler and feature of this assembly, found once.</summary>
static class Registry
{
    public static readonly IReadOnlyDictionary<Msg, IHandler> Handlers;
    public static readonly IReadOnlyList<Feature> Features;

    /// <summary>Those that give something by themselves.</summary>
    public static readonly IReadOnlyList<Feature> Givers;

    static Registry()
    {
        var handlers = new Dictionary<Msg, IHandler>();
        var features = new List<Feature>();
        foreach (var type in typeof(Registry).Assembly.GetTypes())
        {
            if (type.IsAbstract) continue;
            if (typeof(IHandler).IsAssignableFrom(type))
            {
                var handler = (IHandler)Activator.CreateInstance(type)!;
                handlers.Add(ProtocolRegistry.IdOf(handler.RequestType), handler);
            }
            else if (typeof(Feature).IsAssignableFrom(type)) features.Add((Feature)Activator.CreateInstance(type)!);
        }
        Handlers = handlers;
        Features = [.. features.OrderBy(f => f.Order).ThenBy(f => f.GetType().Name, StringComparer.Ordinal)];
        Givers = [.. Features.Where(f => f.GetType().GetMethod(nameof(Server.Feature.Give))!.DeclaringType != typeof(Feature))];
    }

    public static T Feature<T>() where T : Feature => Features.OfType<T>().First();
}
