using Buf;

namespace Halvost.Game;

/// <summary>The leader's traits.</summary>
[Service(370)]
public sealed partial class TraitService : Service<TraitService>
{
    public TraitData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.TraitData ?? new();
        DataMgr.Inst.InitTrait();
    }
}
