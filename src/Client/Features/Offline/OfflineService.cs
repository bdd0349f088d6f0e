namespace Halvost.Game;

/// <summary>Income while the player was away.</summary>
[Service(330)]
public sealed partial class OfflineService : Service<OfflineService>
{
    public OfflineData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.OfflineData ?? new();
    }

    /// <summary>Has the server sum up what has come in.</summary>
    public Task<Result<S2CCalculateOffline>> RequestCalculate() =>
        Ask<S2CCalculateOffline>(new C2SCalculateOffline(), reply => Data = reply.OfflineData ?? new(), tells: true);

    /// <param name="isNormal">False for the extra share.</param>
    public Task<Result<S2CReceiveOffline>> RequestReceive(bool isNormal) =>
        Ask<S2CReceiveOffline>(new C2SReceiveOffline { IsNormal = isNormal }, reply => Data = reply.OfflineData ?? new(), tells: true);

    /// <summary>What an hour of idling brings.</summary>
    public static BigInteger GetHourGold() => IdleIncome.HourGold(StageService.Inst.StageData);
}
