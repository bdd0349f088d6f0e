using Google.Protobuf;

namespace Halvost.Game;

/// <summary>Takes its part of the player's state at each login.</summary>
public interface IService
{
    void Init(S2CServerLogin login);

    /// <summary>A day (UTC+8) has begun while the player is there, or he has logged in again, perhaps on the same day.</summary>
    /// <param name="today">His whole state; each service takes what a day changes, and tells of it.</param>
    void NewDay(S2CServerLogin today);
}

/// <summary>
/// The place of a service in every login. Those with a lower one have their turn first: a service may read what lies
/// before it. Places are ten apart; without one it comes last.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ServiceAttribute(int place) : Attribute
{
    public int Place => place;
}

/// <summary>
/// Keeps one feature's records of the server and asks the server for the feature. It is found, made and logged in by itself,
/// at the place that <see cref="ServiceAttribute"/> gives it.
/// </summary>
public abstract class Service<T> : Singleton<T>, IService where T : Service<T>
{
    /// <summary>A service that takes its records in <see cref="NewDay"/> has them from the first login on.</summary>
    public virtual void Init(S2CServerLogin login) => NewDay(login);

    public virtual void NewDay(S2CServerLogin today) { }

    /// <summary>Asks the server. On success the answer is applied, then its items are booked: costs and gains of every list that it carries.</summary>
    /// <param name="apply">Takes over the answer's records, before anyone hears of the items.</param>
    /// <param name="quiet">No waiting mask: the player goes on meanwhile.</param>
    /// <param name="tells">Shows the player why it was refused.</param>
    /// <param name="books">False where the items are booked another way.</param>
    protected static async Task<Result<TReply>> Ask<TReply>(IMessage request, Action<TReply>? apply = null, bool quiet = false, bool tells = false, bool books = true)
        where TReply : class, IMessage
    {
        var result = await NetworkMgr.Inst.Request<TReply>(request, quiet: quiet);
        if (result.Ok)
        {
            apply?.Invoke(result.Reply!);
            if (books) Book(result.Reply!);
            if (DataMgr.Exists) DataMgr.Inst.RefreshAllRedDots();
        }
        else if (tells) ServiceErrorHelp.ShowMsg(result.Error);
        return result;
    }

    /// <summary>Hears a push of the server, once, however many logins ask for it.</summary>
    protected static void Hear<TPush>(Action<TPush> handler) where TPush : class, IMessage => NetworkMgr.Inst.Hear(handler);

    protected static void Book(IMessage message)
    {
        foreach (var (items, areCosts) in ItemLists.In(message))
            if (areCosts) HandleCostEvent.Send(items);
            else HandleDropsEvent.Send(items);
    }
}
