using Cfg;

namespace Halvost.Game;

/// <summary>The words of tasks, by what they are about. Empty for what no task is about.</summary>
public static class AssignmentMgr
{
    public static string GetStageLanguage(StageType type) => Text(type switch
    {
        StageType.Gem => 410023,
        StageType.Coin => 410024,
        StageType.Relic => 410039,
        StageType.Trait => 410040,
        _ => 0,
    });

    public static string GetStatsLanguage(StatsType type) => Text(type is >= StatsType.ATK and <= StatsType.TS ? 410010 + (int)type : 0);

    public static string GetPropLanguage(PropsType type) => Text(type switch
    {
        PropsType.Gear => 410020,
        PropsType.Skill => 410021,
        PropsType.Pet => 410022,
        _ => 0,
    });

    public static string GetStageDegreeLanguage(StageDegree degree) => Text((int)degree is >= 400001 and <= 400010 ? (int)degree + 10000 : 0);

    public static string GetEquipmentLevelLanguage(EquipmentType type) => OfPiece(410028, type);
    public static string GetEquipmentSummonLanguage(EquipmentType type) => OfPiece(410041, type);
    public static string GetEquipmentMergeLanguage(EquipmentType type) => OfPiece(410045, type);
    public static string GetGearEnhanceLanguage(EquipmentType type) => OfPiece(410049, type);

    static string OfPiece(int first, EquipmentType type) => Text((int)type is >= 0 and <= 3 ? first + (int)type : 0);

    static string Text(int id) => id == 0 ? "" : L10nHelper.GetLanguage(id) ?? "";
}
