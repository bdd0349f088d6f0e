namespace Halvost.Game;

/// <summary>Says whether a system or a single item is open, and what opens it.</summary>
public sealed class SystemUnLockMgr : Singleton<SystemUnLockMgr>
{
    const int StageText = 560001, StageAndDayText = 560004, NotOpenText = 561000;

    public bool CheckSystemIsLocked(SystemUnLockType type) => Halvost.Rules.Unlocking.IsLocked(type, SystemUnlockService.Inst.SystemUnlockData.UnlockedSystems);

    /// <param name="tip">What opens the system.</param>
    public bool CheckSystemIsLocked(SystemUnLockType type, out string tip)
    {
        tip = GetTip(TableMgr.Tables.TbSystemUnLock.GetByType(type));
        return CheckSystemIsLocked(type);
    }

    static string GetTip(CfgSystemUnLock? rule)
    {
        if (rule is not { Invalid: false } || rule is { StageId: < 1, OpenDay: < 2 }) return L10nHelper.Text(NotOpenText);
        return StageTip(rule.OpenDay < 2 ? StageText : StageAndDayText, rule.StageId, rule.OpenDay);
    }

    /// <summary>What opens with the passing of that stage.</summary>
    public static string GetStageTip(int stageId) => StageTip(StageText, stageId, 0);

    static string StageTip(int text, int stageId, int day)
    {
        var stages = TableMgr.Tables.TbMainStage;
        // Passing a stage opens the next one, which players know by its name; after the last there is none.
        var stage = stages.GetOrDefault(Math.Max(0, stageId) + 1) ?? stages.DataList[^1];
        return L10nHelper.Text(text, L10nHelper.Text((int)stage.StageDegree), stage.Chapter, stage.Level, day);
    }

    public bool CheckItemIsUnlocked(LockCfg @lock) => @lock.LockType switch
    {
        LockType.None => true,
        LockType.Ad => DataMgr.Inst.GetAd(@lock.LockParams[0], out _, out _, out var totalCnt, out _) && totalCnt > 0,
        LockType.Pay or LockType.Package => DataMgr.Inst.GetShopPurchaseHistoryCnt(@lock.LockParams[0]) >= 1,
        _ => false,
    };

    public string GetSystemName(SystemUnLockType type) =>
        TableMgr.Tables.TbSystemUnLock.GetByType(type) is { SystemName: > 0 } rule ? L10nHelper.Text(rule.SystemName) : "-";

}
