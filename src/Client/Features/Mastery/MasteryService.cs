using Buf;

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
}
