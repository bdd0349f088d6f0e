namespace Cfg;

public static class WordExt
{
    const int FirstRarity = 90000, FirstPiece = 405005;

    /// <summary>The word for a rarity in the player's language.</summary>
    public static string GetLanguage(this RarityType rarity) => TableMgr.GetLanguage(FirstRarity + (int)rarity) ?? "";

    public static string GetLanguage(this EquipmentType piece) => TableMgr.GetLanguage(FirstPiece + (int)piece) ?? "";
}

/// <summary>Keys under which the progress of tasks is saved.</summary>
public static class TaskActionTypeExt
{
    public static int GetSaveTaskId(this TaskActionType action) => (int)action;

    /// <summary>For what counts per kind of stage; these keys begin at 100 and never meet the plain ones.</summary>
    public static int GetSaveTaskId(this TaskActionType action, StageType stageType) => 100 * ((int)action + 1) + (int)stageType;
}
