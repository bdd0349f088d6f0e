namespace Halvost.Server;

/// <summary>Anyone may look at anyone.</summary>
sealed class GetPlayerInfo : Handler<C2SGetPlayerInfo, S2CGetPlayerInfo>
{
    protected override S2CGetPlayerInfo Answer(Call call, C2SGetPlayerInfo request)
    {
        if (call.World.Population.Find(request.UId) is { } citizen) return PublicRecords.Info(citizen.Data, citizen.Stats);
        var player = call.World.Find(request.UId) ?? throw new Refusal(ErrorCode.Error, "no such player");
        return PublicRecords.Info(player.Data, player.Stats());
    }
}
