using Buf;
using Cfg;
using Google.Protobuf;

namespace Halvost.Game;

/// <summary>The server's record of stages and of the merge board.</summary>
public sealed partial class StageService : Singleton<StageService>
{
    public StageData StageData { get; private set; } = new();

    /// <summary>The board that the server sent last; the one that the player changes lives in the data store.</summary>
    public CombineData CombineData { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        StageData = login.StageData ?? new();
        CombineData = login.CombineData ?? new();
        DataMgr.Inst.InitCombineStats(CombineData);
        NetworkMgr.Inst.AddMsgListener(Msg.S2CMsgOnlineCrossDayUpdate, OnS2CMsgOnlineCrossDayUpdate);
    }

    /// <summary>Highest stage passed; of the trait stage the highest wave.</summary>
    public int GetMaxStageId(StageType stageType, int defaultNum) =>
        StageData.MaxPassedStageIds.TryGetValue((int)stageType, out var id) ? id : defaultNum;

    /// <summary>Free runs of a dungeon left today. The month card brings one more.</summary>
    public int GetDailyFreeNum(StageType stageType) =>
        TableMgr.Tables.TbCommon.Data.DungeonFreeNum.GetValueOrDefault(stageType) + (DataMgr.Inst.IsBuyMonthCard() ? 1 : 0) -
        (StageData.StagePassNumDaily.TryGetValue((int)stageType, out var used) ? used : 0);

    void OnS2CMsgOnlineCrossDayUpdate(IMessage? message)
    {
        if (message is not S2CMsgOnlineCrossDayUpdate day) return;
        StageData.StagePassNumDaily.Clear();
        StageData.StagePassNumDaily.Add(day.LoginData.StageData.StagePassNumDaily);
        DungeonDailyNumUpdate.SendEventMessage();
    }
}
