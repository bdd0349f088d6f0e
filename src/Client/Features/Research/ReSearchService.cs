using Buf;

namespace Halvost.Game;

/// <summary>The research tree and what is being researched.</summary>
public sealed partial class ReSearchService : Singleton<ReSearchService>
{
    public ReSearchData Data { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.ReSearchData ?? new();
        DataMgr.Inst.InitReSearch();
    }
}
