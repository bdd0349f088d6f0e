using System.Runtime.CompilerServices;

namespace Halvost.Content.Tables;

/// <summary>Tasks of every day, at home and in the mine. Their ids are the keys of their counters, so there is one for each action.</summary>
sealed class DailyTasks : ITableSource
{
    /// <summary>How a reward is taken; only the owner of a card gets the last.</summary>
    const int Freely = 0, ByVideo = 1, WithCard = 2;

    public void AddTo(TableRows rows)
    {
        CfgAssignmentDay[] tasks =
        [
            Day(TaskActionType.Enemy, 300, Reward.Sure(Ids.Props.Gem, 40)),
            Day(TaskActionType.EnemyWave, 50, Reward.Sure(Ids.Props.SkillTicket, 5)),
            Day(TaskActionType.EquipmentMerge, 100, Reward.Sure(Ids.Props.IdleGold, 1)),
            Day(TaskActionType.ShopGet, 30, Reward.Sure(Ids.Props.Gem, 40)),
            Day(TaskActionType.ObtainIdleRewards, 1, Reward.Sure(Ids.Props.Gem, 20), SystemUnLockType.OfflineReward),
            Dungeon(StageType.Gem, 2, Reward.Sure(Ids.Props.PetTicket, 5), SystemUnLockType.GemStage),
            Dungeon(StageType.Coin, 2, Reward.Sure(Ids.Props.MagicGearTicket, 5), SystemUnLockType.CoinStage),
            Dungeon(StageType.Relic, 2, Reward.Sure(Ids.Props.RelicCoin, 60), SystemUnLockType.RelicStage),
            Dungeon(StageType.Trait, 1, Reward.Sure(Ids.Props.FlowerUncommon, 20), SystemUnLockType.TraitStage),
            Day(TaskActionType.ReceiveBlessings, 3, Reward.Sure(Ids.Props.Crystal, 60), SystemUnLockType.BattleBlessings),
            Day(TaskActionType.UngradeSlime, 1, Reward.Sure(Ids.Props.Crystal, 100), SystemUnLockType.RoleSkill, ByVideo),
            Day(TaskActionType.MineTile, 40, Reward.Sure(Ids.Props.SkillTicket, 11), SystemUnLockType.SecretShop, WithCard),
        ];
        const int enough = 6;
        // Nobody is asked for more than there are.
        var last = tasks.OrderBy(task => task.Condition == SystemUnLockType.None ? 0 : rows.StageOf(task.Condition)).ElementAt(enough - 1).Condition;
        rows.Add([.. tasks, Day(TaskActionType.DayTask, enough, Reward.Sure(Ids.Props.Gem, 100), last, ByVideo)]);
        rows.Add(
            Mine(TaskActionType.UsePickaxeStart, 30, Reward.Sure(Ids.Props.OreCube, 50)),
            Mine(TaskActionType.MineDepthStart, 10, Reward.Sure(Ids.Props.Pickaxe, 10)),
            Mine(TaskActionType.UseBombStart, 2, Reward.Sure(Ids.Props.Drill, 1)),
            Mine(TaskActionType.UseDrillStart, 2, Reward.Sure(Ids.Props.Bomb, 1)),
            Mine(TaskActionType.GetCrystalStart, 5, Reward.Sure(Ids.Props.ResearchScroll, 1), ByVideo),
            Mine(TaskActionType.MineTaskStart, 4, Reward.Sure(Ids.Props.OreCube, 150), WithCard));
    }

    static CfgAssignmentDay Day(TaskActionType action, int number, Drops reward, SystemUnLockType system = SystemUnLockType.None, int receive = Freely,
        [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        new(file, line)
        {
            Id = action.GetSaveTaskId(),
            TaskActionType = action,
            Condition = system,
            ReceiveType = receive,
            NumRequire = number,
            Localization = TextIds.DailyTask(action.GetSaveTaskId()),
            Reward = reward,
        };

    static CfgAssignmentDay Dungeon(StageType type, int number, Drops reward, SystemUnLockType system, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        var id = TaskActionType.Dungeon.GetSaveTaskId(type);
        return Day(TaskActionType.Dungeon, number, reward, system, file: file, line: line) with { Id = id, StageType = type, Localization = TextIds.DailyTask(id) };
    }

    static CfgAssignmentDayMine Mine(TaskActionType action, int number, Drops reward, int receive = Freely, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        new(file, line)
        {
            Id = action.GetSaveTaskId(),
            TaskActionType = action,
            ReceiveType = receive,
            NumRequire = number,
            Localization = TextIds.DailyTask(action.GetSaveTaskId()),
            Reward = reward,
        };
}
