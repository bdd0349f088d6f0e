using System.Text.Json.Serialization;

namespace Halvost.Rules;

public enum TaskState { Waiting, Taking, Doing, Over }

public enum MarketConsumerState { Comming, WaitingTake, WaitingOffer, Going }

public enum MarketWorkerState { Box, Idle, Taking, Doing, Offering }

/// <summary>A customer's order: all that he and his worker know of each other.</summary>
public sealed class MarketTask
{
    /// <summary>His place at the desk.</summary>
    public int DeskId { get; set; }

    /// <summary>The workbench that makes it.</summary>
    public int Type { get; set; }

    /// <summary>Coins, before they are doubled.</summary>
    public BigInteger Price { get; set; }

    public TaskState State { get; set; }

    /// <summary>Seconds of what is being done now, -1 for nothing.</summary>
    public float Timer { get; set; } = -1;

    /// <summary>Place at the workbench, -1 for none.</summary>
    public int WorkbenchIndex { get; set; } = -1;
}

/// <summary>Somebody who walks about in the market. Places are in scene units.</summary>
public abstract class MarketPerson
{
    public int Id { get; set; }
    public int StyleId { get; set; }

    /// <summary>1 looks to the right, -1 to the left.</summary>
    public int Dir { get; set; }

    public float X { get; set; }
    public float Y { get; set; }

    [JsonIgnore]
    public Vector2 Pos
    {
        get => new(X, Y);
        set => (X, Y) = (value.X, value.Y);
    }

    /// <summary>A step towards a place. The distance that is left, before the step.</summary>
    internal float Approach(Vector2 target, float step)
    {
        var way = target - Pos;
        if (way.X != 0) Dir = way.X > 0 ? 1 : -1;
        var distance = way.Length();
        if (distance >= step && distance > 0.00001f) Pos += way / distance * step;
        return distance;
    }
}

public sealed class MarketConsumer : MarketPerson
{
    public MarketConsumerState State { get; set; }
    public MarketTask Task { get; set; } = new();

    [JsonIgnore] public bool IsWalking => State is MarketConsumerState.Comming or MarketConsumerState.Going;
}

public sealed class MarketWorker : MarketPerson
{
    public MarketWorkerState State { get; set; }

    /// <summary>Whom he serves, 0 for nobody.</summary>
    public int ConsumerId { get; set; }
}
