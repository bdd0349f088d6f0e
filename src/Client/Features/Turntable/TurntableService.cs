namespace Halvost.Game;

/// <summary>The lucky wheel.</summary>
[Service(70)]
public sealed partial class TurntableService : Service<TurntableService>
{
    /// <summary>Spins of today.</summary>
    public TurntableData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login) => Data = login.TurntableData ?? new();

    public override void NewDay(S2CServerLogin today)
    {
        Data = today.TurntableData ?? new();
        TurntableDataChangeEvent.SendEventMessage();
    }

    public async Task<Result<S2CTurntableLucky>> RequestTurntableLucky(bool isFree)
    {
        var result = await Ask<S2CTurntableLucky>(new C2STurntableLucky { IsFree = isFree }, reply => Data = reply.TurntableData ?? Data, tells: true);
        if (result.Ok) DataMgr.Inst.RefAdRedPoint();
        return result;
    }
}
