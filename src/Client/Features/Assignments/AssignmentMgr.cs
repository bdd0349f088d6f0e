namespace Halvost.Game;

/// <summary>The words of tasks, by what they are about. Empty for what no task is about.</summary>
public static class AssignmentMgr
{
    /// <summary>What a task asks for, without how much of it is done.</summary>
    /// <param name="goal">Of a stage its id.</param>
    public static string Describe(TaskActionType action, int goal, EquipmentType equipment = default, PropsType item = default, StageType stage = default, StatsType stats = default)
    {
        switch (action)
        {
            case TaskActionType.Adverture:
                var row = TableMgr.Tables.TbMainStage.Get(goal);
                return string.Format(CultureInfo.InvariantCulture, GetStageDegreeLanguage(row.StageDegree), row.Chapter, row.Level);
            case TaskActionType.Dungeon or TaskActionType.DungeonStart: return string.Format(CultureInfo.InvariantCulture, GetStageLanguage(stage), stage == StageType.Trait ? "" : goal);
            case TaskActionType.AttributePoint: return GetStatsLanguage(stats);
            case TaskActionType.ShopGet or TaskActionType.ShopGetStart: return GetPropLanguage(item);
            case TaskActionType.EquipmentLevel: return GetEquipmentLevelLanguage(equipment);
            case TaskActionType.EquipmentEnhance: return GetGearEnhanceLanguage(equipment);
            case TaskActionType.EquipmentSummon: return GetEquipmentSummonLanguage(equipment);
            case TaskActionType.EquipmentMerge: return GetEquipmentMergeLanguage(equipment);
            case TaskActionType.UseProps:
                return L10nHelper.Text(410033, TableMgr.Tables.TbProps.OfType(item) is [var first, ..] ? L10nHelper.Text(first.Name) : "");
        }
        if (words.TryGetValue(action, out var text)) return L10nHelper.Text(text);
        Log.Error($"未处理 {action}");
        return $"{action}";
    }

    static readonly Dictionary<TaskActionType, int> words = new()
    {
        [TaskActionType.Enemy] = 410019,
        [TaskActionType.EnemyWave] = 410053,
        [TaskActionType.MineTile] = 410025,
        [TaskActionType.MineTileStart] = 410025,
        [TaskActionType.ReSearch] = 410026,
        [TaskActionType.UngradeSlime] = 410027,
        [TaskActionType.WeeklyLogins] = 410032,
        [TaskActionType.ObtainIdleRewards] = 410034,
        [TaskActionType.OpenFlyingChests] = 410035,
        [TaskActionType.ReceiveBlessings] = 410036,
        [TaskActionType.ObtainRelic] = 410037,
        [TaskActionType.EnhanceRelic] = 410038,
    };

    public static string GetStageLanguage(StageType type) => L10nHelper.Text(type switch
    {
        StageType.Gem => 410023,
        StageType.Coin => 410024,
        StageType.Relic => 410039,
        StageType.Trait => 410040,
        _ => 0,
    });

    public static string GetStatsLanguage(StatsType type) => L10nHelper.Text(type is >= StatsType.ATK and <= StatsType.TS ? 410010 + (int)type : 0);

    public static string GetPropLanguage(PropsType type) => L10nHelper.Text(type switch
    {
        PropsType.Gear => 410020,
        PropsType.Skill => 410021,
        PropsType.Pet => 410022,
        _ => 0,
    });

    public static string GetStageDegreeLanguage(StageDegree degree) => L10nHelper.Text((int)degree is >= 400001 and <= 400010 ? (int)degree + 10000 : 0);

    public static string GetEquipmentLevelLanguage(EquipmentType type) => OfPiece(410028, type);
    public static string GetEquipmentSummonLanguage(EquipmentType type) => OfPiece(410041, type);
    public static string GetEquipmentMergeLanguage(EquipmentType type) => OfPiece(410045, type);
    public static string GetGearEnhanceLanguage(EquipmentType type) => OfPiece(410049, type);

    static string OfPiece(int first, EquipmentType type) => L10nHelper.Text((int)type is >= 0 and <= 3 ? first + (int)type : 0);

}
