namespace Halvost.Game;

public sealed partial class DataMgr
{
    public void RefreshStageRedDots() => Badge(CheckStageBadge).Ask();

    /// <summary>Keys are heard of in <see cref="OnBadgeItem"/>.</summary>
    [Badge]
    void CheckStageBadge()
    {
        foreach (var door in TableMgr.Tables.TbDungeonEnter.DataList)
            Show(Node(RedDotMgr.Stage, RedDotMgr.GetStageRedDotName(door.Type)), IsDungeonOpen(door.Type, out _) && GetDungeonEntries(door.Type) > 0);
        Show(RedDotMgr.TraitFreeItem, IsOpen(SystemUnLockType.TraitStage) && !StageService.Inst.StageData.GotTraitDailyItem);
    }

    /// <param name="tip">What opens it.</param>
    public bool IsDungeonOpen(StageType type, out string tip) => !SystemUnLockMgr.Inst.CheckSystemIsLocked(TableMgr.Tables.TbDungeonEnter.Get(type).UnLockType, out tip);

    /// <summary>Visits that the player can pay for now, free ones and with keys.</summary>
    public int GetDungeonEntries(StageType type) =>
        StageService.Inst.GetDailyFreeNum(type) + Battle.BattleHelper.ToInt(GetPropsNum(TableMgr.Tables.TbDungeonEnter.Get(type).KeyPropsId));

    /// <summary>The rules of a level; in the dream those of the day.</summary>
    public static IReadOnlyList<int> GetStageEffects(StageType type, int level) => type == StageType.Trait ? StageService.Inst.StageData.TraitEffects : Dungeon.Of(type).Effects(level);

    /// <summary>The level of a dungeon that the player chose last.</summary>
    public int GetSelectStageId(StageType type) => type == StageType.Trait ? 1 : LocalDataMgr.Inst.GetInt(SelectedKey(type), 1, isGlobal: false);

    public void SelectStageId(StageType type, int id) => LocalDataMgr.Inst.SetInt(SelectedKey(type), Math.Max(1, id), isGlobal: false);

    /// <summary>"SelectGemStageIdKey" and so on.</summary>
    static string SelectedKey(StageType type) => Constants.SelectStageIdKey.Replace("Stage", $"{type}Stage", StringComparison.Ordinal);
}
