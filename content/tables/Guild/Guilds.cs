using System.Runtime.CompilerServices;
using Cfg.Guild;

namespace Halvost.Content.Tables;

/// <summary>Guilds: their levels, their tree, their tasks and the dragon.</summary>
sealed class Guilds : ITableSource
{
    public const int TopLevel = 10;

    const int Day = 86400, DragonLevels = 20, EffectSets = 4;

    public void AddTo(TableRows rows)
    {
        for (var level = 1; level <= TopLevel; level++)
        {
            rows.Add(new CfgGuildLevel
            {
                Level = level,
                // The last is out of reach: there is no level after it.
                Exp = level == TopLevel ? int.MaxValue : Curve.Whole(400, 1.7, level - 1),
                Buff = [Ratio(StatsType.ATK, 500 * level), Ratio(StatsType.HP, 500 * level), .. level >= 4 ? [Plain(StatsType.FD, 200 * level)] : Array.Empty<StatsAdd>(), .. level >= 7 ? [Plain(StatsType.ADBoss, 100 * level)] : Array.Empty<StatsAdd>()],
                VipBuff = [Ratio(StatsType.ATK, 300 * level), Ratio(StatsType.HP, 300 * level)],
            });
        }

        // From the middle outwards.
        const int left = 0, middle = 1, right = 2;
        rows.Add(
            Node(1, middle, StatsType.ATK, true, []),
            Node(2, left, StatsType.HP, true, [1]),
            Node(3, right, StatsType.CG, false, [1]),
            Node(4, left, StatsType.HPR, true, [2]),
            Node(5, middle, StatsType.ATKPet, false, [2, 3]),
            Node(6, right, StatsType.OG, false, [3]),
            Node(7, left, StatsType.ADNorm, false, [4]),
            Node(8, middle, StatsType.SD, false, [5]),
            Node(9, right, StatsType.ADBoss, false, [6]),
            Node(10, middle, StatsType.ATK, true, [7, 8, 9]));
        AddQuests(rows);
        AddDragon(rows);
    }

    static CfgGuildTree Node(int id, int place, StatsType type, bool isRatio, List<int> after, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) => new(file, line)
    {
        Id = id,
        Pos = place,
        Type = type,
        IsRatio = isRatio,
        Condition = after,
        MaxLevel = 10,
        ResourceCost = new() { BaseM = 20 * id, DeltaM = 1.3f, GradeM = 1 },
        TimeCost = new() { BaseM = 600 * id, DeltaM = 1.3f, GradeM = 1 },
        Improvement = new() { Base = 200, Delta = 200 },
        TitleId = TextIds.StatsName(type),
        DesId = TextIds.StatsMore(type),
        IconPath = Stats.Icon(type),
        IconGrayPath = Stats.Icon(type) + "@gray",
    };

    static void AddQuests(TableRows rows)
    {
        var next = 1;
        rows.Add(
            Quest(TaskActionType.Enemy, 20_000, 50),
            Quest(TaskActionType.EnemyWave, 4000, 50),
            Quest(TaskActionType.EquipmentMerge, 5000, 50),
            Quest(TaskActionType.ShopGet, 2000, 80) with { PropsType = PropsType.Skill },
            Quest(TaskActionType.ShopGet, 2000, 80) with { PropsType = PropsType.Pet },
            Quest(TaskActionType.Dungeon, 100, 80) with { StageType = StageType.Gem },
            Quest(TaskActionType.MineTile, 3000, 80),
            Quest(TaskActionType.ReSearch, 50, 100));

        // All members together.
        CfgGuildQuest Quest(TaskActionType action, int number, int coins, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) => new(file, line)
        {
            Id = next++,
            Level = 1,
            NumRequire = number,
            TaskActionType = action,
            Reward = [Reward.Of(Ids.Props.GuildCoin, coins), Reward.Of(Ids.Props.GuildTreeCoin, coins / 5)],
            VipReward = [Reward.Of(Ids.Props.GuildCoin, coins / 2)],
        };
    }

    /// <summary>It gets up again, stronger, as often as the guild can bring it down in a week.</summary>
    static void AddDragon(TableRows rows)
    {
        for (var level = 1; level <= DragonLevels; level++)
            rows.Add(Dragon(level));
        rows.Add(new CfgDragonFight
        {
            PassShopId = Ids.Shop.DragonPass,
            PackIds = [Ids.Shop.DragonPack(1), Ids.Shop.DragonPack(2), Ids.Shop.DragonPack(3)],
            Duration = 7 * Day,
            FreeFightNum = 2,
            LimitTime = 60,
            SceneId = Scenes.DragonNest,
            // Within the leader's reach: the camera of a duel stands still.
            WaveStart = 160,
            BossStyle = Ids.Styles.GuildDragon,
            FightRewards = [Reward.Of(Ids.Props.GuildCoin, 35)],
            PassFreeRewards =
            [
                .. Enumerable.Range(1, DragonLevels).Select(level => level == 15 ? Reward.Of(Ids.Props.Of(PropsType.Head, 14), 1) : (level % 3) switch
                {
                    0 => Reward.Of(Ids.Props.GuildCoin, 20 + 5 * level),
                    1 => Reward.Of(Ids.Props.Gem, 30 + 5 * level),
                    _ => Reward.Of(Ids.Props.RandomTicket, 3 + level),
                }),
            ],
            PassAdvRewards = [.. Enumerable.Range(1, DragonLevels).Select(level => new List<Item> { Reward.Of(Ids.Props.Gem, 60 + 10 * level), Reward.Of(Ids.Props.Teardrop, 5 + level) })],
            // A set for each week of the month; from the fifth level on there are two effects.
            StageEffects =
            [
                .. Enumerable.Range(0, EffectSets).Select(set => Enumerable.Range(1, DragonLevels).Select(level => new List<int>(
                    level < 5 ? [Effect(1 + set + level)] : [Effect(1 + set + level), Effect(5 + set + level)])).ToList()),
            ],
            StatsIds = [.. Enumerable.Range(1, DragonLevels).Select(Ids.EnemyStats.GuildDragon)],
            RankRewards = new()
            {
                [1] = [Reward.Of(Ids.Props.GuildCoin, 600), Reward.Of(Ids.Props.Gem, 600), Reward.Of(Ids.Props.Of(PropsType.HeadBox, 6), 1)],
                [2] = [Reward.Of(Ids.Props.GuildCoin, 500), Reward.Of(Ids.Props.Gem, 500)],
                [3] = [Reward.Of(Ids.Props.GuildCoin, 400), Reward.Of(Ids.Props.Gem, 400)],
                [10] = [Reward.Of(Ids.Props.GuildCoin, 300), Reward.Of(Ids.Props.Gem, 300)],
                [50] = [Reward.Of(Ids.Props.GuildCoin, 200), Reward.Of(Ids.Props.Gem, 200)],
                [200] = [Reward.Of(Ids.Props.GuildCoin, 100), Reward.Of(Ids.Props.Gem, 100)],
            },
        });
    }

    /// <summary>
    /// A server's first guilds bring ten of them down in a week, each twice as hard as the one before. Old ones are a
    /// thousand times as strong: for them the last ten grow faster. In a duel a leader bears more than in the stages, so it
    /// strikes harder: whoever is a match for it is half dead when the time is up.
    /// </summary>
    static CfgEnemyStats Dragon(int level)
    {
        const int young = 10;
        int first = Math.Min(level, young) - 1, later = Math.Max(0, level - young);
        var row = MainStages.Strength(Ids.EnemyStats.GuildDragon(level), 70 + 2 * first + 10 * later, hp: 1, attack: 40, range: 220, speed: 40);
        row.Stats[0] = new() { Type = StatsType.HP, Value = Curve.Grow(8e6 * Math.Pow(2, first), 3.3, later) };
        return row with { IsBoss = true };
    }

    /// <summary>None that changes the dragon's own hit points: the guild shares them.</summary>
    static int Effect(int turn)
    {
        int[] fair = [1, 2, 3, 4, 5, 6, 8, 9, 10];
        return fair[(turn - 1) % fair.Length];
    }

    static StatsAdd Ratio(StatsType type, int value) => new() { Type = type, Value = value, IsRatio = true };

    /// <summary>For stats that are ratios themselves.</summary>
    static StatsAdd Plain(StatsType type, int value) => new() { Type = type, Value = value };
}
