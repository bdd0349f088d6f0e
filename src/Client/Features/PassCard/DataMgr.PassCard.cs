using Cfg;
using Halvost.UI;

namespace Halvost.Game;

public sealed partial class DataMgr
{
    /// <summary>Seconds left of the season.</summary>
    public int GetPassCardEndTime() => (int)Math.Max(0, Data.PassCardData.EndTime - TimeHelper.GetTimeStamp());

    public void RefPassCardRedPoint() => Badge(CheckPassCardBadge).Ask();

    [Badge(PropsType.PremiumPass, PropsType.PremiumPassPlus)]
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
