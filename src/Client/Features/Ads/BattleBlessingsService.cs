using Buf;

namespace Halvost.Game;

/// <summary>Timed battle buffs.</summary>
[Service(390)]
public sealed partial class BattleBlessingsService : Service<BattleBlessingsService>
{
    public BattleBlessingData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.BattleBlessingData ?? new();
        Hear<S2CMsgBattleBlessingsUpdate>(OnUpdate);
    }

    void OnUpdate(S2CMsgBattleBlessingsUpdate update)
    {
        Data = update.BattleBlessingData ?? new();
        BattleBlessingUpdateEvent.SendEventMessage();
    }
}
