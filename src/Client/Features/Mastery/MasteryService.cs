namespace Halvost.Game;

/// <summary>The levels of the mastery trees.</summary>
[Service(230)]
public sealed partial class MasteryService : Service<MasteryService>
{
    public MasteryData MasteryData { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        MasteryData = login.MasteryData ?? new();
        DataMgr.Inst.InitMastery();
    }

    public Task<Result<S2CMasteryUpgrade>> RequestMasteryUpgrade(int id, int addLevel) =>
        Ask<S2CMasteryUpgrade>(new C2SMasteryUpgrade { Id = id, AddLevel = addLevel }, reply => Take(reply.MasteryData), quiet: true);

    /// <summary>Empties one of the trees and brings back its points.</summary>
    public Task<Result<S2CMasteryReset>> RequestResetMastery(bool isPromotion) =>
        Ask<S2CMasteryReset>(new C2SMasteryReset { IsCommon = !isPromotion }, reply => Take(reply.MasteryData));

    void Take(MasteryData? data)
    {
        MasteryData = data ?? MasteryData;
        DataMgr.Inst.RefreshMasteryStats();
        DataMgr.Inst.RefreshMasteryRedDot();
    }
}
