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

    /// <summary>Begins the next level of a research.</summary>
    public async Task<Result<S2CReSearchStart>> RequestReSearchStart(int id)
    {
        var result = await Ask<S2CReSearchStart>(new C2SReSearchStart { Id = id }, reply => (Data.ReSearchIngId, Data.ReSearchIngStarTime) = (reply.ReSearchIngId, reply.ReSearchIngStarTime), tells: true);
        DataMgr.Inst.RefReSearchRedPoint();
        return result;
    }

    /// <summary>Takes the level of the research whose time is up.</summary>
    public async Task<Result<S2CReSearchComplete>> RequestReSearchComplete()
    {
        var result = await Ask<S2CReSearchComplete>(new C2SReSearchComplete(), reply =>
        {
            (Data.ReSearchIngId, Data.ReSearchIngStarTime) = (reply.ReSearchIngId, reply.ReSearchIngStarTime);
            Data.ReSearchData_.Clear();
            Data.ReSearchData_.Add(reply.ReSearchData);
        }, quiet: true, tells: true);
        if (result.Ok) DataMgr.Inst.RefReSearchAddition();
        DataMgr.Inst.RefReSearchRedPoint();
        return result;
    }

    /// <param name="type">A <see cref="ResearchSpeedUp"/>.</param>
    /// <param name="ticket">How many tickets, where they pay for it.</param>
    public async Task<Result<S2CReSearchSpeedUp>> RequestReSearchSpeedUp(int type, int ticket)
    {
        var result = await Ask<S2CReSearchSpeedUp>(new C2SReSearchSpeedUp { Type = type, TicketCount = ticket },
            reply => (Data.ReSearchIngStarTime, Data.ReSearchVipCdTime) = (reply.ReSearchIngStarTime, reply.ReSearchVipCdTime), tells: true);
        DataMgr.Inst.RefReSearchRedPoint();
        return result;
    }
}
