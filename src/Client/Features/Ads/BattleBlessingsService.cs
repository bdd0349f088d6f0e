namespace Halvost.Game;

/// <summary>Timed battle buffs.</summary>
[Service(390)]
public sealed partial class BattleBlessingsService : Service<BattleBlessingsService>
{
    public BattleBlessingData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.BattleBlessingData ?? new();
        Hear<S2CMsgBattleBlessingsUpdate>(update => Take(update.BattleBlessingData));
    }

    public override void NewDay(S2CServerLogin today) => Take(today.BattleBlessingData);

    public async Task<Result<S2CReceiveBattleBlessings>> RequestReceiveBattleBlessings(AdType adType) =>
        await Ask<S2CReceiveBattleBlessings>(new C2SReceiveBattleBlessings { Type = (int)adType }, reply => Take(reply.BattleBlessingData), tells: true);

    void Take(BattleBlessingData? data)
    {
        Data = data ?? new();
        BattleBufferEvent.SendEventMessage();
        BattleBlessingUpdateEvent.SendEventMessage();
    }
}
