using Buf;

namespace Halvost.Game;

/// <summary>The levels of the illustrated book.</summary>
[Service(350)]
public sealed partial class PictorialBookService : Service<PictorialBookService>
{
    public PictorialBookData Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.PictorialBookData ?? new();
        DataMgr.Inst.InitPictorialBook();
    }
}
