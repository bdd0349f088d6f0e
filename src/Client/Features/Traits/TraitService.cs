using Buf;

namespace Halvost.Game;

/// <summary>The leader's traits.</summary>
public sealed partial class TraitService : Singleton<TraitService>
{
    public TraitData Data { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.TraitData ?? new();
        DataMgr.Inst.InitTrait();
    }
}
