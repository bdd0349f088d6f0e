namespace Halvost.Server;

/// <summary>A request about the farm: the clock has had its turn before it is answered.</summary>
abstract class FarmHandler<TRequest, TReply> : Handler<TRequest, TReply>
    where TRequest : class, IMessage<TRequest>, new()
    where TReply : class, IMessage<TReply>
{
    /// <summary>Seconds by which the game's clock may be ahead of the world's: it asks for what is ripe in that very second.</summary>
    protected virtual int Early => 0;

    protected sealed override TReply Answer(Call call, TRequest request)
    {
        Call.Require(OwnFarm.IsOpen(call.Player), ErrorCode.FarmStatusError, "the farm is locked");
        return Answer(call, request, OwnFarm.Live(call, call.Player, Early));
    }

    protected abstract TReply Answer(Call call, TRequest request, FarmData farm);

    /// <summary>One of his own plots in the state that the request needs.</summary>
    protected static LandData Own(Call call, int id, LandState state)
    {
        var lands = call.Player.Data.FarmData.LandData;
        Call.Require(id >= 1 && id <= lands.Count, ErrorCode.FarmStatusError, $"there is no plot {id}");
        var land = lands[id - 1];
        return land.LandState == state ? land : throw Stale(call, $"plot {id} is {land.LandState}");
    }

    /// <summary>Something has changed since he saw it: he is shown his farm anew.</summary>
    protected static Refusal Stale(Call call, string reason)
    {
        var player = call.Player;
        call.World.Post(() => World.Push(player, new S2CRefreshFarm { FarmModule = player.Data.FarmData }));
        return new(ErrorCode.FarmStatusError, reason);
    }

    protected static void Put(FarmData farm, LandData land) => farm.LandData[land.LandId - 1] = land;

    protected static LandData Empty(int id) => new() { LandId = id, LandState = LandState.Empty };

    /// <summary>Who has logged in since has newer plots than the stored answer, and perhaps another day's counts.</summary>
    protected override TReply Repeated(Player player, TReply reply)
    {
        var (farm, lands) = (player.Data.FarmData, player.Data.FarmData.LandData);
        switch (reply)
        {
            case S2CPlant plant: plant.LandData = lands[plant.LandData.LandId - 1]; break;
            case S2CRemovePlant removed: removed.LandData = lands[removed.LandData.LandId - 1]; break;
            case S2CFertilize fed: fed.LandData = lands[fed.LandData.LandId - 1]; break;
            case S2CWatering watering: watering.FreeCnt = farm.FreeWaterCnt; break;
            case S2CRefreshVisit walk: walk.FreeRefreshCnt = farm.FreeRefreshCnt; break;
            case S2CHarvest harvest: harvest.LandData = lands[harvest.LandData.LandId - 1]; break;
            case S2CDeportationForSelf defended: defended.LandData = lands[defended.LandData.LandId - 1]; break;
        }
        return reply;
    }
}
