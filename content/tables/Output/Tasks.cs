using System.Runtime.CompilerServices;
using Cfg;
using Cfg.Global;
using Cfg.Output;

namespace Halvost.Content.Tables;

/// <summary>Tasks of the main line, one after the other. Each can be done with what is open when it comes.</summary>
sealed class Tasks : ITableSource
{
    int next = 1;

    public void AddTo(TableRows rows)
    {
        rows.Add(
            OpenChests(EquipmentType.Weapon, 3),
            Merge(1),
            Wear(EquipmentType.Weapon, 3),
            Pass(2),
            Defeat(20),
            Wear(EquipmentType.Weapon, 4),
            Pass(4),
            OpenChests(EquipmentType.Shield, 5),
            Summon(PropsType.Skill, 10),
            Pass(7),
            Enhance(EquipmentType.Weapon, 0, 3));
        rows.Add(
            Icon(TaskActionType.Adverture, "icon/battle"),
            Icon(TaskActionType.Enemy, "icon/battle"),
            Icon(TaskActionType.ShopGet, "icon/ticket-gear", nameof(PropsType.Gear)),
            Icon(TaskActionType.ShopGet, "icon/ticket-skill", nameof(PropsType.Skill)),
            Icon(TaskActionType.ShopGet, "icon/ticket-pet", nameof(PropsType.Pet)),
            Icon(TaskActionType.Dungeon, "icon/key-gem", nameof(StageType.Gem)),
            Icon(TaskActionType.Dungeon, "icon/key-gold", nameof(StageType.Coin)),
            Icon(TaskActionType.Dungeon, "icon/key-relic", nameof(StageType.Relic)),
            Icon(TaskActionType.Dungeon, "icon/key-trait", nameof(StageType.Trait)),
            Icon(TaskActionType.MineTile, "icon/mine"),
            Icon(TaskActionType.ReSearch, "icon/research"),
            Icon(TaskActionType.UngradeSlime, "icon/hero"),
            Icon(TaskActionType.EquipmentSummon, "icon/chest-1"),
            Icon(TaskActionType.EquipmentMerge, "icon/auto-merge"));
        foreach (var type in Enum.GetValues<EquipmentType>())
        {
            string art = $"{type}".ToLowerInvariant();
            rows.Add(
                Icon(TaskActionType.EquipmentLevel, $"equipment/{art}-8", $"{type}"),
                Icon(TaskActionType.EquipmentEnhance, $"enhance/{art}-1", $"{type}"));
        }
    }

    static CfgAssignmentIcon Icon(TaskActionType action, string path, string kind = "", [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        new(file, line) { TaskActionType = action, Type2 = kind, IconPath = path };

    CfgAssignment Pass(int stage, [CallerLineNumber] int line = 0) => Task(TaskActionType.Adverture, stage, line);

    CfgAssignment Defeat(int enemies, [CallerLineNumber] int line = 0) => Task(TaskActionType.Enemy, enemies, line);

    CfgAssignment Merge(int times, [CallerLineNumber] int line = 0) => Task(TaskActionType.EquipmentMerge, times, line);

    CfgAssignment OpenChests(EquipmentType type, int times, [CallerLineNumber] int line = 0) =>
        Task(TaskActionType.EquipmentSummon, times, line) with { EquipmentType = type };

    CfgAssignment Wear(EquipmentType type, int level, [CallerLineNumber] int line = 0) =>
        Task(TaskActionType.EquipmentLevel, level, line) with { EquipmentType = type };

    /// <param name="place">From 0.</param>
    CfgAssignment Enhance(EquipmentType type, int place, int level, [CallerLineNumber] int line = 0) =>
        Task(TaskActionType.EquipmentEnhance, level, line) with { EquipmentType = type, EnhancePos = place };

    CfgAssignment Summon(PropsType kind, int times, [CallerLineNumber] int line = 0) => Task(TaskActionType.ShopGet, times, line) with { PropsType = kind };

    CfgAssignment Task(TaskActionType action, int number, int line, [CallerFilePath] string file = "")
    {
        int id = next++;
        return new(file, line)
        {
            Id = id,
            TaskActionType = action,
            NumRequire = number,
            Reward = new() { DropsId = Ids.Props.Gem, Num = 20 + id / 10 * 10, Possibility = 10_000 },
        };
    }
}
