namespace Halvost.Server;

/// <summary>One request, or one event of the world, on its way: who is touched by it, and what is said afterwards.</summary>
public sealed class Call(World world, Link? link, Player? player = null)
{
    readonly List<Player> touched = [];
    readonly List<(string Name, IMessage Record)> shared = [];
    readonly List<(Player? To, IMessage Message)> pushes = [];
    readonly List<Action> later = [];

    public World World => world;
    public Link Link => link ?? throw new InvalidOperationException("nobody asked");
    public long Now => world.Clock.Now;

    /// <summary>Whose request it is. Changing another player needs <see cref="BringUpToDate"/>.</summary>
    public Player Player => player ?? link?.Player ?? throw new InvalidOperationException("nobody has logged in");

    /// <summary>Takes a player into the request: his day begins if it hasn't, and he is saved or left alone with the rest.</summary>
    public Player BringUpToDate(Player one)
    {
        if (touched.Contains(one)) return one;
        touched.Add(one);
        var isSet = one.Own.Times.Look(Now, one.Own.Days);
        if (one.Own.LastDay != world.Clock.Day) world.BeginDay(this, one);
        // His moments are mended before anything follows from them.
        if (isSet)
            foreach (var feature in Registry.Features) feature.Refresh(one);
        return one;
    }

    /// <summary>A record that belongs to nobody in particular (a guild, a season), to be changed by this request.</summary>
    public T Shared<T>(string name) where T : class, IMessage<T>, new()
    {
        var record = world.Shared<T>(name);
        if (!shared.Contains((name, record))) shared.Add((name, record));
        return record;
    }

    /// <summary>Sent after the answer, if the request succeeds.</summary>
    public void PushAfter(IMessage message, Player? to = null) => pushes.Add((to, message));

    /// <summary>Runs after the answer, if the request succeeds.</summary>
    public void Afterwards(Action action) => later.Add(action);

    public static void Require(bool holds, ErrorCode code = ErrorCode.Error, string? reason = null)
    {
        if (!holds) throw new Refusal(code, reason);
    }

    internal void Follow()
    {
        // A feature may draw in others.
        for (var i = 0; i < touched.Count; i++)
            foreach (var feature in Registry.Features) feature.After(this, touched[i]);
    }

    /// <summary>False when nothing had changed.</summary>
    internal bool Save(Store store)
    {
        var changed = false;
        foreach (var one in touched) changed |= store.SavePlayer(one);
        foreach (var (name, record) in shared) changed |= store.WriteShared(name, record.ToByteArray());
        return changed;
    }

    internal void Keep()
    {
        foreach (var one in touched) one.Keep();
    }

    internal void Undo()
    {
        foreach (var one in touched)
            if (!one.Undo()) world.Forget(one);
        foreach (var (name, _) in shared) world.ForgetShared(name);
    }

    internal void Finish()
    {
        foreach (var (to, message) in pushes)
        {
            if (to is null && link is not null) World.Push(link, message);
            else World.Push(to ?? Player, message);
        }
        foreach (var action in later) action();
    }
}
