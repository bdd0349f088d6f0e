using System.Runtime.CompilerServices;

namespace Halvost.Content.Tables;

/// <summary>What tasks can ask for: picture, words, where it is done, and what must be open by then. Dungeons add their own.</summary>
sealed class TaskKinds : ITableSource
{
    public void AddTo(TableRows rows)
    {
        rows.Add(
            Kind(TaskActionType.Adverture, "icon/battle", 0, TaskPlace.Fight),
            Kind(TaskActionType.Enemy, "icon/battle", 410019, TaskPlace.Fight),
            Kind(TaskActionType.EnemyWave, "icon/battle", 410053, TaskPlace.Fight),
            Kind(TaskActionType.WeeklyLogins, "icon/calendar", 410032, TaskPlace.Fight),
            Kind(TaskActionType.OpenFlyingChests, "icon/fly-gold", 410035, TaskPlace.Fight, SystemUnLockType.FlyChest),
            Kind(TaskActionType.ShopGet, "icon/ticket-gear", 410020, TaskPlace.Summons, SystemUnLockType.GearSummon, nameof(PropsType.Gear)),
            Kind(TaskActionType.ShopGet, "icon/ticket-skill", 410021, TaskPlace.Summons, SystemUnLockType.SkillSummon, nameof(PropsType.Skill)),
            Kind(TaskActionType.ShopGet, "icon/ticket-pet", 410022, TaskPlace.Summons, SystemUnLockType.PetSummon, nameof(PropsType.Pet)),
            Kind(TaskActionType.MineTile, "icon/mine", 410025, TaskPlace.Mine, SystemUnLockType.Mine),
            Kind(TaskActionType.ReSearch, "icon/research", 410026, TaskPlace.Mine, SystemUnLockType.Research),
            Kind(TaskActionType.UngradeSlime, "icon/hero", 410027, TaskPlace.Heroes, SystemUnLockType.RoleSkill),
            Kind(TaskActionType.ObtainIdleRewards, "icon/idle", 410034, TaskPlace.IdleIncome, SystemUnLockType.OfflineReward),
            Kind(TaskActionType.ReceiveBlessings, "icon/blessing", 410036, TaskPlace.Blessings, SystemUnLockType.BattleBlessings),
            Kind(TaskActionType.ObtainRelic, "icon/relics", 410037, TaskPlace.Relics, SystemUnLockType.Relic),
            Kind(TaskActionType.EnhanceRelic, "icon/relics", 410038, TaskPlace.Relics, SystemUnLockType.Relic),
            Kind(TaskActionType.Duel, "icon/ticket-arena", 410054, TaskPlace.Plaza, SystemUnLockType.BattleArena),
            Kind(TaskActionType.Harvest, "icon/farm-pot", 410055, TaskPlace.Plaza, SystemUnLockType.FlowerRoom));
        foreach (var type in Enum.GetValues<EquipmentType>())
        {
            var (art, opens) = ($"{type}".ToLowerInvariant(), type switch
            {
                EquipmentType.Shield => SystemUnLockType.EquipmentShield,
                EquipmentType.Necklace => SystemUnLockType.EquipmentNecklace,
                EquipmentType.Ring => SystemUnLockType.EquipmentRing,
                _ => SystemUnLockType.None,
            });
            rows.Add(
                Kind(TaskActionType.EquipmentLevel, $"equipment/{art}-8", 410028 + (int)type, TaskPlace.Board, opens, $"{type}"),
                Kind(TaskActionType.EquipmentSummon, "icon/chest-1", 410041 + (int)type, TaskPlace.Board, opens, $"{type}"),
                Kind(TaskActionType.EquipmentMerge, "icon/auto-merge", 410045 + (int)type, TaskPlace.Board, opens, $"{type}"),
                Kind(TaskActionType.EquipmentEnhance, $"enhance/{art}-1", 410049 + (int)type, TaskPlace.Board, type > EquipmentType.Shield ? opens : SystemUnLockType.EquipmentEnhance, $"{type}"));
        }
    }

    /// <param name="about">When it can be about several things: the name of a dungeon, of a kind of item or of equipment.</param>
    internal static CfgAssignmentIcon Kind(TaskActionType action, string icon, int text, TaskPlace place, SystemUnLockType system = SystemUnLockType.None, string about = "",
        [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        new(file, line) { TaskActionType = action, Type2 = about, IconPath = icon, Text = text, Place = place, System = system };
}
