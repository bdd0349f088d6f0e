namespace Halvost.Game;

public sealed partial class DataMgr
{
    public void RefreshStageRedDots() => Badge(CheckStageBadge).Ask();

    [Badge(PropsType.GemKey, PropsType.GoldKey, PropsType.RelicKey, PropsType.TraitKey)]
    void CheckStageBadge()
    {
        foreach (var door in TableMgr.Tables.TbDungeonEnter.DataList)
            if (RedDotMgr.GetStageRedDotName(door.Type) is { } node)
                Show(node, IsDungeonOpen(door.Type, out _) && GetDungeonEntries(door.Type) > 0);
        Show(RedDotMgr.TraitFreeItem, IsDungeonOpen(StageType.Trait, out _) && !StageService.Inst.StageData.GotTraitDailyItem);
    }

    /// <summary>Whether the stages passed have opened it, and it can be fought at all.</summary>
    /// <param name="tip">What opens it.</param>
    public bool IsDungeonOpen(StageType type, out string tip)
    {
        const int notOpenText = 561000;
        tip = "";
        if (TableMgr.Tables.TbDungeonEnter.GetOrDefault(type) is not { } door || SystemUnLockMgr.Inst.CheckSystemIsLocked(door.UnLockType, out tip)) return false;
        tip = L10nHelper.Text(notOpenText);
        return Battle.BattleStage.Kinds.ContainsKey(type);
    }

    /// <summary>Visits that the player can pay for now, free ones and with keys.</summary>
    public int GetDungeonEntries(StageType type) =>
        StageService.Inst.GetDailyFreeNum(type) + Battle.BattleHelper.ToInt(GetPropsNum(TableMgr.Tables.TbDungeonEnter.Get(type).KeyPropsId));

    /// <summary>The level of a dungeon that the player chose last. The dream has none.</summary>
    public int GetSelectStageId(StageType type) => type switch
    {
        StageType.Gem => SelectGemStageId,
        StageType.Coin => SelectCoinStageId,
        StageType.Relic => SelectRelicStageId,
        _ => 1,
    };

    public void SelectStageId(StageType type, int id)
    {
        if (type == StageType.Gem) SelectGemStageId = id;
        else if (type == StageType.Coin) SelectCoinStageId = id;
        else if (type == StageType.Relic) SelectRelicStageId = id;
    }
}
