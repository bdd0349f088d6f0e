namespace Halvost.Game;

public sealed partial class DataMgr
{
    /// <summary>Seconds left of the season.</summary>
    public int GetPassCardEndTime() => (int)Math.Max(0, Data.PassCardData.EndTime - TimeHelper.GetTimeStamp());

    /// <summary>Fetches what a task has brought.</summary>
    /// <returns>The gains; null when it was refused.</returns>
    public async Task<IReadOnlyCollection<Buf.DeltaProps>?> RecPassCardAssignments(bool isIap, int id)
    {
        var result = await PassCardService.Inst.RequestReceivePassCardQuest(isIap, id);
        if (!result.Ok) return null;
        SdkEventHelp.Current?.passcard_quest_receive(Data.PassCardData.Lv, id);
        RefPassCardRedPoint();
        return result.Reply!.DropDatas;
    }

    /// <summary>Fetches what a level brings.</summary>
    public async Task<(bool IsOk, IReadOnlyCollection<Buf.DeltaProps>? Drops)> RecPassCardReward(int id, bool isIap)
    {
        var result = await PassCardService.Inst.RequestReceivePassCardReward(isIap, id);
        if (!result.Ok) return default;
        if (isIap) SdkEventHelp.Current?.passcard_reward_iap_receive(Data.PassCardData.Lv, id);
        else SdkEventHelp.Current?.passcard_reward_receive(Data.PassCardData.Lv, id);
        RefPassCardRedPoint();
        return (true, result.Reply!.DropDatas);
    }

    public void RefPassCardRedPoint() => Badge(CheckPassCardBadge).Ask();

    [Badge(PropsType.PremiumPass, PropsType.PremiumPassPlus, PropsType.DragonCrystal)]
    void CheckPassCardBadge()
    {
        var (isOpen, owned, card) = (IsOpen(SystemUnLockType.PassCard) && GetPassCardEndTime() >= 1, IsBuyPassCard(), Data.PassCardData);
        Show(RedDotMgr.PassCardTabQuest, isOpen && card.Quest.Any(q => !q.Value.IsReceive && TableMgr.Tables.TbPassCardQuest.GetOrDefault(q.Key) is { } quest &&
            q.Value.Assignments >= quest.NumRequire && (owned || quest.ReceiveType == PassCardType.None)));
        var level = isOpen ? card.Lv : 0;
        Show(RedDotMgr.PassCardTabReward, isOpen && TableMgr.Tables.TbPassCard.DataList.Exists(r =>
            r.Level <= level && (!card.NoneReward.Contains(r.Level) || owned && !card.IapReward.Contains(r.Level))));
    }
}
