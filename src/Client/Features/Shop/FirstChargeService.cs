namespace Halvost.Game;

/// <summary>Gifts of the first purchases. They come by themselves, on three days.</summary>
[Service(410)]
public sealed partial class FirstChargeService : Service<FirstChargeService>
{
    public FirstChargeGot Data { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        Data = login.FirstChargeGot ?? new();
        Hear<S2CMsgFirstChargeDailyRewards>(OnGifts);
    }

    /// <summary>A pack is on offer.</summary>
    public bool IsShowRedPoint() => TableMgr.Tables.TbFirstChargeGift.DataList.Exists(static gift =>
        !SystemUnLockMgr.Inst.CheckSystemIsLocked(gift.SystemType) && DataMgr.Inst.GetPropsNum(gift.Id).Sign <= 0);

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
