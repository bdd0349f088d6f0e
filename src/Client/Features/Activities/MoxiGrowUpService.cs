namespace Halvost.Game;

/// <summary>The path of growth.</summary>
[Service(250)]
public sealed partial class MoxiGrowUpService : Service<MoxiGrowUpService>
{
    public MoxiGrowUpData Data { get; private set; } = new();

    /// <summary>The one that can be claimed next; beyond the last step there is none.</summary>
    public int NextId => Data.ReceiveIds.DefaultIfEmpty().Max() + 1;

    public override void Init(S2CServerLogin login)
    {
        Data = login.MoxiGrowUpData ?? new();
        Hear<S2CMsgMoxiGrowUpAssignmentUpdate>(OnProgress);
    }

    void OnProgress(S2CMsgMoxiGrowUpAssignmentUpdate update)
    {
        foreach (var (step, count) in update.AssignmentStatus) Data.ProgressMap[step] = count;
        DataMgr.Inst.RefActivityRedPoint();
        ActivityProgressEvent.SendEventMessage();
    }

    public async Task<Result<S2CReceiveMoxiGrowUp>> RequestReceiveMoxiGrowUp(int id)
    {
        var result = await Ask<S2CReceiveMoxiGrowUp>(new C2SReceiveMoxiGrowUp { Id = { id } }, reply =>
        {
            Data.ReceiveIds.Clear();
            Data.ReceiveIds.Add(reply.ReceiveIds);
        }, tells: true);
        if (result.Ok) DataMgr.Inst.RefActivityRedPoint();
        return result;
    }
}
