namespace Halvost.Game;

/// <summary>Gifts of the first purchases. They come by themselves, on three days.</summary>
[Service(410)]
public sealed partial class FirstChargeService : Service<FirstChargeService>
{
    /// <summary>How many packs there were at the last look.</summary>
    const string SeenKey = "FirstChargeSeen";

    public FirstChargeGot Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.FirstChargeGot ?? new();
        Hear<S2CMsgFirstChargeDailyRewards>(OnGifts);
    }

    static bool IsOnOffer(CfgFirstChargeGift gift) => !SystemUnLockMgr.Inst.CheckSystemIsLocked(gift.SystemType) && DataMgr.Inst.GetPropsNum(gift.Id).Sign <= 0;

    /// <summary>Its place among the packs; -1 when there is none.</summary>
    public int FirstOnOffer => TableMgr.Tables.TbFirstChargeGift.DataList.FindIndex(IsOnOffer);

    /// <summary>A pack is on offer that the player has not seen yet.</summary>
    public bool IsShowRedPoint() => TableMgr.Tables.TbFirstChargeGift.DataList.FindLastIndex(IsOnOffer) >= LocalDataMgr.Inst.GetInt(SeenKey, 0, false);

    /// <summary>The player looks at all that are on offer.</summary>
    public void See() => LocalDataMgr.Inst.SetInt(SeenKey, TableMgr.Tables.TbFirstChargeGift.DataList.FindLastIndex(IsOnOffer) + 1, false);

    void OnGifts(S2CMsgFirstChargeDailyRewards message)
    {
        Data = message.FirstChargeGot ?? Data;
        foreach (var (system, rewards) in message.FirstChargeDailyRewards)
        {
            HandleDropsEvent.Send(rewards.DropDatas);
            var title = TableMgr.Tables.TbFirstChargeGift.DataList.Find(gift => (int)gift.SystemType == system)?.RewardsTitle ?? 0;
            var words = L10nHelper.Text(title);
            // One after the other: there is one window for them all.
            rewards.DropDatas.HandlerPushUICommGet(0, words);
        }
        FirstChangeBuySuccessEvent.SendEventMessage();
    }
}
