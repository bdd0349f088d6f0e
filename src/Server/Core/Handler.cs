using Buf;
using Google.Protobuf;

namespace Halvost.Server;

/// <summary>How far a connection must have come before a request is heard.</summary>
public enum Standing { Stranger, Account, Player }

public interface IHandler
{
    Type RequestType { get; }
    Standing Needs { get; }
    IMessage Run(Call call, IMessage request);

    /// <summary>What a client gets that asks again after a new login: the stored answer, unless applying it twice would do harm.</summary>
    IMessage Again(IMessage reply);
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

    public IMessage Run(Call call, IMessage request) => Answer(call, (TRequest)request);

    public IMessage Again(IMessage reply) => Repeated((TReply)reply);

    protected abstract TReply Answer(Call call, TRequest request);

    protected virtual TReply Repeated(TReply reply) => reply;
}

/// <summary>What a feature does besides answering. One class a feature; the world finds it by itself.</summary>
public abstract class Feature
{
    /// <summary>Lower runs first where one feature builds on another's records.</summary>
    public virtual int Order => 100;

    /// <summary>Fills the records of a new character.</summary>
    public virtual void Create(Player player) { }

    /// <summary>Before each snapshot: what time has done, and records that an older version left out.</summary>
    public virtual void Refresh(Player player) { }

    /// <summary>A new day has begun since the player was last looked after; several may have passed.</summary>
    public virtual void NewDay(Player player, int days) { }

    /// <summary>About once a second for each player who is connected.</summary>
    public virtual void Tick(Player player) { }
}

/// <summary>One request on its way through the world.</summary>
public sealed class Call(World world, Link link)
{
    Player? player;

    public World World => world;
    public Link Link => link;

    /// <summary>Whose request it is. Changing another player needs <see cref="Also"/>.</summary>
    public Player Player => player ??= Also(link.Player ?? throw new InvalidOperationException("nobody has logged in"));

    public long Now => world.Clock.Now;

    /// <summary>Everyone who is saved with this request.</summary>
    internal readonly List<Player> Touched = [];

    public Player Also(Player other)
    {
        if (!Touched.Contains(other)) Touched.Add(other);
        return other;
    }

    /// <summary>Sent after the reply.</summary>
    internal readonly List<IMessage> Later = [];

    public void PushAfter(IMessage message) => Later.Add(message);

    public static void Require(bool holds, ErrorCode code = ErrorCode.Error, string? reason = null)
    {
        if (!holds) throw new Refusal(code, reason);
    }
}
