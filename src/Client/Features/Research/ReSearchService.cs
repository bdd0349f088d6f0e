using Buf;

namespace Halvost.Game;

/// <summary>The research tree and what is being researched.</summary>
[Service(310)]
public sealed partial class ReSearchService : Service<ReSearchService>
{
    public ReSearchData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.ReSearchData ?? new();
        DataMgr.Inst.InitReSearch();
    }
}
