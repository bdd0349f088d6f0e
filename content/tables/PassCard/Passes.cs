using System.Runtime.CompilerServices;

namespace Halvost.Content.Tables;

/// <summary>The pass with its tasks, presents for a first payment and for days with one.</summary>
sealed class Passes : ITableSource
{
    /// <summary>After the last level there is a chest that comes again and again; its row is one more.</summary>
    const int Levels = 30, Crystals = 100;

    public void AddTo(TableRows rows)
    {
        for (var level = 1; level <= Levels; level++)
        {
            rows.Add(new CfgPassCard
            {
                Level = level,
                // What leads to the level, so the first one costs nothing.
                Exp = level == 1 ? 0 : Crystals,
                HighReward = Paid(level),
                NoneReward = Open(level),
            });
        }

        rows.Add(new CfgPassCard { Level = Levels + 1, Exp = Crystals, HighReward = Reward.Of(Ids.Props.Gem, 100), NoneReward = Reward.Of(Ids.Props.Of(PropsType.ActivityChest, Ids.ActivityChests.Silver), 1) });
        AddQuests(rows);
        AddPayments(rows);
    }

    static Item Paid(int level) => level switch
    {
        1 => Reward.Of(Ids.Props.Of(PropsType.Leader, Ids.Leaders.Sable), 1),
        10 => Reward.Of(Ids.Props.Of(PropsType.Head, 12), 1),
        20 => Reward.Of(Ids.Props.LeaderSkinShards, 50),
        30 => Reward.Of(Ids.Props.Of(PropsType.LeaderSkin, Ids.Leaders.Skin(Ids.Leaders.Sable, 1)), 1),
        _ => (level % 6) switch
        {
            0 => Reward.Of(Ids.Props.Gem, 500),
            1 => Reward.Of(Ids.Props.Teardrop, 40),
            2 => Reward.Of(Ids.Props.SkillTicket, 35),
            3 => Reward.Of(Ids.Props.Crystal, 500),
            4 => Reward.Of(Ids.Props.PetTicket, 35),
            _ => Reward.Of(Ids.Props.MagicGearTicket, 35),
        },
    };

    static Item Open(int level) => level switch
    {
        30 => Reward.Of(Ids.Props.Of(PropsType.HeadBox, 4), 1),
        _ => (level % 5) switch
        {
            0 => Reward.Of(Ids.Props.Gem, 150),
            1 => Reward.Of(Ids.Props.SkillTicket, 5),
            2 => Reward.Of(Ids.Props.IdleGold, 1),
            3 => Reward.Of(Ids.Props.PetTicket, 5),
            _ => Reward.Of(Ids.Props.Crystal, 80),
        },
    };

    /// <summary>A day brings a level, a week two and a half more, and with the pass a third as much again.</summary>
    static void AddQuests(TableRows rows)
    {
        // Each can be done for ever: whatever is raised has a last level.
        var next = 1;
        rows.Add(
            Day(TaskActionType.WeeklyLogins, 1, 20),
            Day(TaskActionType.Enemy, 500, 20),
            Day(TaskActionType.ObtainIdleRewards, 2, 20),
            Day(TaskActionType.ShopGetStart, 22) with { PropsType = PropsType.Skill },
            Day(TaskActionType.DungeonStart, 1) with { StageType = StageType.Gem },
            Day(TaskActionType.Harvest, 4) with { ReceiveType = PassCardType.High },
            Week(TaskActionType.EnemyWave, 1000),
            Week(TaskActionType.ShopGetStart, 150) with { PropsType = PropsType.Pet },
            Week(TaskActionType.MineTileStart, 300),
            Week(TaskActionType.ObtainIdleRewards, 12),
            Week(TaskActionType.OpenFlyingChests, 10),
            Week(TaskActionType.Duel, 20) with { ReceiveType = PassCardType.High },
            Week(TaskActionType.DungeonStart, 10) with { StageType = StageType.Coin, ReceiveType = PassCardType.High });

        CfgPassCardQuest Day(TaskActionType action, int number, int crystals = 20, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
            new(file, line) { Id = next++, TaskLimitType = TaskLimitType.Day, TaskActionType = action, NumRequire = number, Reward = Reward.Of(Ids.Props.DragonCrystal, crystals) };

        CfgPassCardQuest Week(TaskActionType action, int number, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
            Day(action, number, 50, file, line) with { TaskLimitType = TaskLimitType.Week };
    }

    static void AddPayments(TableRows rows)
    {
        // By days with a payment.
        rows.Add(
            Total(1, Reward.Of(Ids.Props.SkillTicket, 35), Reward.Of(Ids.Props.Gem, 200)),
            Total(3, Reward.Of(Ids.Props.PetTicket, 70), Reward.Of(Ids.Props.Gem, 400)),
            Total(7, Reward.Of(Ids.Props.Of(PropsType.Pet, Ids.Pets.Dragon + 1), 1), Reward.Of(Ids.Props.Gem, 800)),
            Total(15, Reward.Of(Ids.Props.LeaderSkinShards, 50), Reward.Of(Ids.Props.Teardrop, 200), Reward.Of(Ids.Props.Gem, 1500)),
            Total(30, Reward.Of(Ids.Props.Of(PropsType.Weapon, 9), 3), Reward.Of(Ids.Props.StarAsh, 200), Reward.Of(Ids.Props.Gem, 3000)),
            Total(60, Reward.Of(Ids.Props.Of(PropsType.Armor, 10), 3), Reward.Of(Ids.Props.StarAsh, 500), Reward.Of(Ids.Props.Gem, 6000)));

        rows.Add(
            Gift(1, SystemUnLockType.FirstCharge,
                [Reward.Of(Ids.Props.Of(PropsType.Leader, Ids.Leaders.Juno), 1), Reward.Of(Ids.Props.Gem, 300)],
                [Reward.Of(Ids.Props.SkillTicket, 35), Reward.Of(Ids.Props.Crystal, 300)],
                [Reward.Of(Ids.Props.PetTicket, 35), Reward.Of(Ids.Props.Teardrop, 30)]),
            Gift(2, SystemUnLockType.AdvCharge,
                [Reward.Of(Ids.Props.Of(PropsType.LeaderSkin, Ids.Leaders.Skin(Ids.Leaders.Juno, 1)), 1), Reward.Of(Ids.Props.Gem, 1000)],
                [Reward.Of(Ids.Props.MagicGearTicket, 150), Reward.Of(Ids.Props.Crystal, 1000)],
                [Reward.Of(Ids.Props.Of(PropsType.Weapon, 8), 1), Reward.Of(Ids.Props.Teardrop, 100)]),
            Gift(3, SystemUnLockType.FinalCharge,
                [Reward.Of(Ids.Props.Of(PropsType.Pet, Ids.Pets.Dragon + 2), 1), Reward.Of(Ids.Props.Gem, 2000)],
                [Reward.Of(Ids.Props.SkillTicket, 350), Reward.Of(Ids.Props.StarAsh, 60)],
                [Reward.Of(Ids.Props.Of(PropsType.LeaderSkin, Ids.Leaders.Skin(Ids.Leaders.Bram, 1)), 1), Reward.Of(Ids.Props.Teardrop, 250)]));
    }

    static CfgIapTotal Total(int day, Item first, Item second, Item? third = null, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        new(file, line) { Day = day, Rewards = third is null ? [first, second] : [first, second, third] };

    static CfgFirstChargeGift Gift(int number, SystemUnLockType system, List<Item> first, List<Item> second, List<Item> third, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) => new(file, line)
    {
        Id = Ids.Props.FirstCharge(number),
        ShopItemId = Ids.Shop.Of(ShopItemPage.FirstCharge, number),
        SystemType = system,
        DailyRewards = [first, second, third],
        RewardsTitle = TextIds.PropsName(Ids.Props.FirstCharge(number)),
    };
}
