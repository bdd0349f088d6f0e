using System.Runtime.CompilerServices;

namespace Halvost.Content.Tables;

/// <summary>Letters that the world sends when a system opens.</summary>
sealed class Letters : ITableSource
{
    const int Day = 86400;

    public void AddTo(TableRows rows) => rows.Add(
        Letter(1, MailType.Free, SystemUnLockType.Mail, Reward.Of(Ids.Props.Gem, 100), Reward.Of(Ids.Props.SkillTicket, 11)),
        Letter(2, MailType.Free, SystemUnLockType.OfflineReward, Reward.Of(Ids.Props.IdleGold, 2)),
        Letter(3, MailType.Ad, SystemUnLockType.PetSummon, Reward.Of(Ids.Props.PetTicket, 11)),
        Letter(4, MailType.Free, SystemUnLockType.Mine, Reward.Of(Ids.Props.Pickaxe, 20), Reward.Of(Ids.Props.Bomb, 2)),
        Letter(5, MailType.Ad, SystemUnLockType.Relic, Reward.Of(Ids.Props.RelicCoin, 60)),
        Letter(6, MailType.Free, SystemUnLockType.FlowerRoom, Reward.Of(Ids.Props.Of(PropsType.Seed, 10001), 3), Reward.Of(Ids.Props.Fertilizer, 2)),
        Letter(7, MailType.Free, SystemUnLockType.BattleArena, Reward.Of(Ids.Props.AssignRoll, 2), Reward.Of(Ids.Props.ArenaCoin, 100)),
        Letter(8, MailType.Free, SystemUnLockType.Union, Reward.Of(Ids.Props.Gem, 200)));

    static CfgMail Letter(int id, MailType type, SystemUnLockType after, Item first, Item? second = null, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) => new(file, line)
    {
        Id = id,
        MailType = type,
        Condition = after,
        SaveTime = 30 * Day,
        Title = TextIds.LetterTitle(id),
        Content = TextIds.LetterText(id),
        Rewards = second is null ? [first] : [first, second],
    };
}
