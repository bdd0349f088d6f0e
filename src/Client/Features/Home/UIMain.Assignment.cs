using System.Globalization;
using Buf;
using Cfg;
using Cfg.Output;
using Halvost.Rules;

namespace Halvost.UI;

// The main task: what it asks for, how far it is, and its reward.
public sealed partial class UIMain
{
    const int TitleText = 411001, DoneText = 411002, EnemyText = 410019, TileText = 410025, ResearchText = 410026, HeroText = 410027, FightingText = 5027006;
    const int MostFlying = 30;

    void RefAssignment(bool isAnim)
    {
        var hasTask = AssignmentService.Inst.GetAssignment(out var row, out var isDone, out var progress);
        Comps.mBtnAssignment.Node.SetActive(hasTask);
        Comps.mRedPointCompsAssignmentRed.Hide();
        if (!hasTask) return;
        var task = row!;
        Comps.mTmpAssignmentTitle.Value = isDone ? Text(DoneText) : string.Format(CultureInfo.InvariantCulture, Text(TitleText), task.Id);
        Comps.mTmpAssignmentContent.Value = Describe(task);
        Comps.mImgAssignment.Sprite = Templates.Sprites?.Invoke(isDone ? "kit/row-claimable" : "kit/row");
        var circle = Comps.mItemAssignmentCircleCompsItemAssignmentCircle;
        if (isDone) circle.IsHideIcon();
        else circle.SetIcon(IconOf(task));
        if (IsCounted(task.TaskActionType))
        {
            Comps.mTmpAssignmentProgress.Write($"{Math.Min(progress, task.NumRequire)}/{task.NumRequire}");
            circle.SetProgress(task, isAnim, progress, task.NumRequire);
        }
        else
        {
            Comps.mTmpAssignmentProgress.Value = "";
            circle.SetProgress(task, isAnim, isDone ? 1 : 0, 1);
        }
        Comps.mTmpAssignmentRewardNum.Value = BigIntegerFormatter.AAFormat(task.Reward.Num);
        SpriteLoadHelper.LoadSprite(Comps.mImgAssignmentRewardIcon, TableMgr.Tables.TbProps.Get(task.Reward.DropsId).Icon);
    }

    /// <summary>The others are done or not.</summary>
    static bool IsCounted(TaskActionType type) => type is not (TaskActionType.Adverture or TaskActionType.Dungeon or TaskActionType.UngradeSlime);

    static string Describe(CfgAssignment task)
    {
        switch (task.TaskActionType)
        {
            case TaskActionType.Adverture:
                var stage = TableMgr.Tables.TbMainStage.Get(task.NumRequire);
                return string.Format(CultureInfo.InvariantCulture, AssignmentMgr.GetStageDegreeLanguage(stage.StageDegree), stage.Chapter, stage.Level);
            case TaskActionType.Dungeon:
                return string.Format(CultureInfo.InvariantCulture, AssignmentMgr.GetStageLanguage(task.StageType), task.StageType == StageType.Trait ? "" : task.NumRequire);
            case TaskActionType.Enemy: return Text(EnemyText);
            case TaskActionType.ShopGet: return AssignmentMgr.GetPropLanguage(task.PropsType);
            case TaskActionType.MineTile: return Text(TileText);
            case TaskActionType.ReSearch: return Text(ResearchText);
            case TaskActionType.UngradeSlime: return Text(HeroText);
            case TaskActionType.EquipmentLevel: return AssignmentMgr.GetEquipmentLevelLanguage(task.EquipmentType);
            case TaskActionType.EquipmentEnhance: return AssignmentMgr.GetGearEnhanceLanguage(task.EquipmentType);
            case TaskActionType.EquipmentSummon: return AssignmentMgr.GetEquipmentSummonLanguage(task.EquipmentType);
            case TaskActionType.EquipmentMerge: return AssignmentMgr.GetEquipmentMergeLanguage(task.EquipmentType);
            default:
                Log.Error($"未处理 {task.TaskActionType}");
                return $"{task.TaskActionType}";
        }
    }

    static string IconOf(CfgAssignment task) => TableMgr.Tables.TbAssignmentIcon.Get(task.TaskActionType, task.TaskActionType switch
    {
        TaskActionType.ShopGet => $"{task.PropsType}",
        TaskActionType.Dungeon => $"{task.StageType}",
        TaskActionType.EquipmentLevel or TaskActionType.EquipmentEnhance => $"{task.EquipmentType}",
        _ => "",
    })?.IconPath ?? "";

    async Task OnBtnAssignmentClicked()
    {
        if (Comps.mItemAssignmentCircleCompsItemAssignmentCircle.IsFilling || !AssignmentService.Inst.GetAssignment(out var task, out var isDone, out _)) return;
        if (!isDone)
        {
            GoTo(task!);
            return;
        }
        var (error, reply) = await AssignmentService.Inst.RequestReceive();
        if (error != ErrorCode.None) return;
        SounndPlayEvent.SendEventMessage(SoundType.CommonGetReward);
        if (reply!.DropDatas is not [var drop, ..] || TableMgr.Tables.TbProps.GetOrDefault(drop.Id) is not { } item || !ExternalTypeUtil.TryParse(drop.Num, out var amount)) return;
        var isMoney = item.Type is PropsType.Gold or PropsType.Gem;
        var from = Camera.Main?.WorldToScreen(Comps.mImgAssignmentRewardIcon.Node.WorldPosition) ?? default;
        FloatItemEvent.SendEventMessage(item.Type, isMoney ? 0 : item.Index, from, isMoney ? 15 : (int)System.Numerics.BigInteger.Min(amount, MostFlying), amount);
    }

    /// <summary>Leads to the place where the task is done.</summary>
    void GoTo(CfgAssignment task)
    {
        switch (task.TaskActionType)
        {
            case TaskActionType.ShopGet:
                OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Shop, 10);
                break;
            case TaskActionType.Dungeon when task.StageType != StageType.Main:
                OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Stage, -1);
                break;
            case TaskActionType.MineTile or TaskActionType.ReSearch:
                OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Mine, -1);
                break;
            case TaskActionType.UngradeSlime:
                UniWindowHelper.TryOpenWindow(SystemUnLockType.RoleSkill, "UILeaderSelect");
                break;
            case TaskActionType.Adverture when Comps.mBtnBoss.Node.IsActive:
                UIMainCombine.Beckon(Comps.mBtnBoss.Node);
                break;
            case TaskActionType.Adverture or TaskActionType.Enemy:
                ShowCommonTipsEvent.SendEventMessage(FightingText);
                break;
            default:
                UniWindowHelper.GetWindow<UIMainCombine>()?.ShowTask(task);
                break;
        }
    }

    static string Text(int id) => L10nHelper.GetLanguage(id) ?? "";
}
