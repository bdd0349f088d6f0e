namespace Halvost.Game;

/// <summary>The diary of the first seven days.</summary>
[Service(280)]
public sealed partial class Diary7Service : Service<Diary7Service>
{
    public Diary7Data Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.Diary7Data ?? new();
        Hear<S2CMsgDiary7AssignmentUpdate>(OnProgress);
        Hear<S2CMsgDiary7DataUpdate>(push => Take(push.Diary7Data));
    }

    public override void NewDay(S2CServerLogin today) => Take(today.Diary7Data);

    void Take(Diary7Data? data)
    {
        Data = data ?? new();
        DataMgr.Inst.RefActivityRedPoint();
        Diary7DataChangeEvent.SendEventMessage();
    }

    void OnProgress(S2CMsgDiary7AssignmentUpdate update)
    {
        foreach (var (task, count) in update.AssignmentStatus) Data.ProgressMap[task] = count;
        DataMgr.Inst.RefActivityRedPoint();
        ActivityProgressEvent.SendEventMessage();
    }

    public async Task<Result<S2CReceiveDiary7Assignment>> RequestReceiveDiary7(params IEnumerable<int> ids)
    {
        var result = await Ask<S2CReceiveDiary7Assignment>(new C2SReceiveDiary7Assignment { Ids = { ids } }, reply => Data.ReceiveAssignmentIds.Add(reply.ReceiveAssignmentIds), tells: true);
        if (result.Ok) DataMgr.Inst.RefActivityRedPoint();
        return result;
    }

    public async Task<Result<S2CReceiveDiary7ExtraReward>> RequestReceiveDiary7ExtraReward(int id)
    {
        var result = await Ask<S2CReceiveDiary7ExtraReward>(new C2SReceiveDiary7ExtraReward { Id = id }, reply =>
        {
            Data.ReceiveExtraRewardIds.Clear();
            Data.ReceiveExtraRewardIds.Add(reply.ReceiveExtraRewardIds);
        }, tells: true);
        if (result.Ok) DataMgr.Inst.RefActivityRedPoint();
        return result;
    }
}
