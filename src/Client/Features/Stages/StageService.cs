namespace Halvost.Game;

/// <summary>The server's record of stages and of the merge board.</summary>
[Service(90)]
public sealed partial class StageService : Service<StageService>
{
    public StageData StageData { get; private set; } = new();

    /// <summary>The board that the server sent last; the one that the player changes lives in the data store.</summary>
    public CombineData CombineData { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        StageData = login.StageData ?? new();
        CombineData = login.CombineData ?? new();
        DataMgr.Inst.InitCombineStats(CombineData);
    }

    /// <summary>Highest stage passed; of the trait stage the highest wave.</summary>
    public int GetMaxStageId(StageType stageType, int defaultNum) =>
        StageData.MaxPassedStageIds.TryGetValue((int)stageType, out var id) ? id : defaultNum;

    /// <summary>Free visits to a dungeon left today.</summary>
    public int GetDailyFreeNum(StageType stageType) => DungeonVisit.FreeLeft(stageType, DataMgr.Inst.IsBuyMonthCard(), StageData);

    /// <summary>The day's flowers from the dream, for whoever looks at its ranking.</summary>
    public async Task<Result<S2CGetTraitDailyItem>> RequestFreeItem()
    {
        var result = await Ask<S2CGetTraitDailyItem>(new C2SGetTraitDailyItem(), reply => StageData = reply.StageData);
        if (!result.Ok) return result;
        DataMgr.Inst.RefreshStageRedDots();
        result.Reply!.DropDatas.HandlerPushUICommGet();
        return result;
    }

    public override void NewDay(S2CServerLogin today)
    {
        StageData.StagePassNumDaily.Clear();
        StageData.StagePassNumDaily.Add(today.StageData.StagePassNumDaily);
        StageData.GotTraitDailyItem = today.StageData.GotTraitDailyItem;
        StageData.TraitEffects.Clear();
        StageData.TraitEffects.Add(today.StageData.TraitEffects);
        DungeonDailyNumUpdate.SendEventMessage();
    }
}
