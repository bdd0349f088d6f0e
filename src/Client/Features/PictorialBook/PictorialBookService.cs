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

    public async Task<Result<S2CUpgradePictorialBookLevel>> RequestUpgradePictorialBookLevel(params int[] id)
    {
        var result = await Ask<S2CUpgradePictorialBookLevel>(new C2SUpgradePictorialBookLevel { Id = { id } }, quiet: true, tells: true);
        if (!result.Ok) return result;
        foreach (var (entry, level) in result.Reply!.PictorialBookLevels) Data.PictorialBookLevels[entry] = level;
        DataMgr.Inst.RefPictorialBookRedPoint();
        DataMgr.Inst.RefPictorialBookAddition();
        return result;
    }
}
