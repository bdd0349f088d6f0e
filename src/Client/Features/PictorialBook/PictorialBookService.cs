using Buf;

namespace Halvost.Game;

/// <summary>The levels of the illustrated book.</summary>
public sealed partial class PictorialBookService : Singleton<PictorialBookService>
{
    public PictorialBookData Data { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        Data = login.PictorialBookData ?? new();
        DataMgr.Inst.InitPictorialBook();
    }
}
