namespace Halvost.Server;

/// <summary>How far a connection must have come before a request is heard.</summary>
public enum Standing { Stranger, Account, Player }

public interface IHandler
{
    Type RequestType { get; }
    Standing Needs { get; }
    IMessage Run(Call call, IMessage request);

    /// <summary>An answer that comes again carries the records of its own moment, not today's.</summary>
    bool KeepsRecords { get; }

    /// <summary>What a client gets that asks again after a new login: the stored answer, unless applying it twice would do harm.</summary>
    IMessage Again(Player player, IMessage reply);
}

/// <summary>
/// Answers one kind of request. It changes records freely and throws a <see cref="Refusal"/> when the request does not
/// hold: then nothing of it remains. One class a request, in its feature's folder; the world finds it by itself.
/// </summary>
public abstract class Handler<TRequest, TReply> : IHandler
    where TRequest : class, IMessage<TRequest>, new()
    where TReply : class, IMessage<TReply>
{
    public Type RequestType => typeof(TRequest);
    public virtual Standing Needs => Standing.Player;
    public virtual bool KeepsRecords => false;

    public IMessage Run(Call call, IMessage request) => Answer(call, (TRequest)request);

    public IMessage Again(Player player, IMessage reply) => Repeated(player, (TReply)reply);

    protected abstract TReply Answer(Call call, TRequest request);

    protected virtual TReply Repeated(Player player, TReply reply) => reply;
}

/// <summary>A day that begins for a player, and whether it is the first that he sees of its week and of its month.</summary>
public readonly record struct BegunDay(bool StartsWeek, bool StartsMonth);

/// <summary>What a feature does besides answering. One class a feature; the world finds it by itself.</summary>
public abstract class Feature
{
    /// <summary>Lower runs first where one feature builds on another's records.</summary>
    public virtual int Order => 100;

    /// <summary>Fills the records of a new character, which are there and empty.</summary>
    public virtual void Create(Player player) { }

    /// <summary>Before each snapshot: what time has done, moments that a wrong clock has stored (<see cref="Player.Mend{T}(T, long)"/>), and records that an older version left out.</summary>
    public virtual void Refresh(Player player) { }

    /// <summary>
    /// A day begins for the player. Each does so once, whatever happens to the clock, so what he gets by the day, week
    /// or month is counted in records that are emptied here, not by comparing dates.
    /// </summary>
    public virtual void NewDay(Player player, BegunDay day) { }

    /// <summary>What the game takes from a message of its own when a day begins, because it leaves it in the day's snapshot.</summary>
    public virtual IMessage? Today(Player player) => null;

    /// <summary>His game was closed and begins anew: what he was in the middle of is over. After a lost connection it goes on.</summary>
    public virtual void Restart(Call call, Player player) { }

    /// <summary>He has logged in. What is pushed to him now he hears as soon as he has applied his snapshot.</summary>
    public virtual void Enter(Player player) { }

    /// <summary>
    /// Gives what fell due by itself: the gift of the day after a payment, the prize of a season. Asked only while his
    /// game can take it (each time he has applied a snapshot, when a day begins while he plays, and by
    /// <see cref="World.Give"/>): given earlier, it would be in the snapshot, and the push would add it a second time.
    /// What is put into the bag here is saved together with the record that it was given, then told by
    /// <see cref="Call.PushAfter"/>.
    /// </summary>
    public virtual void Give(Call call, Player player) { }

    /// <summary>After each change of a player, saved together with it: what follows from that.</summary>
    public virtual void After(Call call, Player player) { }

    /// <summary>The player did something that tasks count.</summary>
    /// <param name="kind">Of what: an equipment type, a kind of item, a stage type; 0 where there is only one.</param>
    public virtual void Did(Player player, TaskActionType action, int times, int kind) { }

    /// <summary>About once a second for each player who is connected. Changes go through <see cref="World.Do"/>.</summary>
    public virtual void Tick(Player player) { }

    /// <summary>
    /// Somebody wants to buy a row of the shop, with items, money or nothing. The feature that it belongs to refuses
    /// (<see cref="Call.Require"/>) while it is not sold to him. The row's limit and the system of its page are checked already.
    /// </summary>
    public virtual void Sell(Player player, CfgShopItem item) { }

    /// <summary>What he pays for a row that is sold for items, when this feature sells it for less.</summary>
    public virtual BigInteger Price(Player player, CfgShopItem item, BigInteger price) => price;

    /// <summary>Something was bought, and what else follows from that.</summary>
    /// <param name="goods">What it brought. They are in the bag; a receipt that is added here is shown with them.</param>
    public virtual void Sold(Call call, CfgShopItem item, Receipt goods) { }

    /// <summary>A developer's command; null when it is none of this feature's.</summary>
    public virtual string? Command(Call call, GmCmdType type, IReadOnlyList<string> words) => null;
}
