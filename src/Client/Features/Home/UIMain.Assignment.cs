/*
 * Draws the main task's button and decides what a click on it does. RefAssignment reads the
 * current task from AssignmentService and fills the texts, the ring and the reward. A click on an
 * unfinished task goes through GoTo, which picks the way by the place in the task's icon row; a
 * click on a finished one asks the server for the reward and, if that succeeds, lets it fly from
 * the button.
 */
namespace Halvost.UI;

// The main task: what it asks for, how far it is, and its reward.
public sealed partial class UIMain
{
    const int TitleText = 411001, DoneText = 411002, FightingText = 5027006;
    /// <summary>
    /// The most pieces that fly for a reward that is not money.
    /// </summary>
    const int MostFlying = 30;

    void RefAssignment(bool isAnim)
    {
        var hasTask = AssignmentService.Inst.GetAssignment(out var row, out var isDone, out var progress);
        Comps.mBtnAssignment.Node.SetActive(hasTask);
        Comps.mRedPointCompsAssignmentRed.Hide();
        if (!hasTask) return;
        var task = row!;
        Comps.mTmpAssignmentTitle.Value = isDone ? L10nHelper.Text(DoneText) : L10nHelper.Text(TitleText, task.Id);
        Comps.mTmpAssignmentContent.Value = AssignmentMgr.Describe(task);
        Comps.mImgAssignment.Sprite = Templates.Sprites?.Invoke(isDone ? "kit/row-claimable" : "kit/row");
        var circle = Comps.mItemAssignmentCircleCompsItemAssignmentCircle;
        // The icon stays hidden until a task that is not done calls SetIcon, which shows it again.
        if (isDone) circle.IsHideIcon();
        else circle.SetIcon(KindOf(task).IconPath);
        if (IsCounted(task.TaskActionType))
        {
            // The text is capped here, so 25 of 20 reads 20/20; the ring takes the raw progress
            // and caps it itself.
            Comps.mTmpAssignmentProgress.Write($"{Math.Min(progress, task.NumRequire):N0}/{task.NumRequire:N0}");
            circle.SetProgress(task, isAnim, progress, task.NumRequire);
        }
        else
        {
            Comps.mTmpAssignmentProgress.Value = "";
            // A task without a count is drawn as 0 or 1 out of 1, so the ring is either empty or
            // heading for full.
            circle.SetProgress(task, isAnim, isDone ? 1 : 0, 1);
        }
        Comps.mTmpAssignmentRewardNum.Value = BigIntegerFormatter.AAFormat(task.Reward.Num);
        SpriteLoadHelper.LoadSprite(Comps.mImgAssignmentRewardIcon, TableMgr.Tables.TbProps.Get(task.Reward.DropsId).Icon);
    }

    /// <summary>The others are done or not.</summary>
    static bool IsCounted(TaskActionType type) => type is not (TaskActionType.Adverture or TaskActionType.Dungeon or TaskActionType.UngradeSlime);

    /// <summary>
    /// Callers read the result at once, so each task needs a row here.
    /// </summary>
    static CfgAssignmentIcon KindOf(CfgAssignment task) => TaskDeeds.RowOf(task, TableMgr.Tables)!;

    async Task OnBtnAssignmentClicked()
    {
        if (!AssignmentService.Inst.GetAssignment(out var task, out var isDone, out _)) return;
        if (!isDone)
        {
            // During a dungeon the player is not led away but told to finish the fight first.
            if (BattleMgr.Inst.Stage is { IsDungeon: true }) UIDungeons.SendFightFirstTips();
            else GoTo(task!);
            return;
        }
        // A click while the ring still fills is dropped before any request is sent; the reward can
        // be taken once the ring has come to rest.
        if (Comps.mItemAssignmentCircleCompsItemAssignmentCircle.IsFilling) return;
        var (error, reply) = await AssignmentService.Inst.RequestReceive();
        if (error != ErrorCode.None) return;
        // From now on a click leads to the next one's place, if that is not done, too.
        if (AssignmentService.Inst.GetAssignment(out _, out isDone, out _) && !isDone) Comps.mBtnAssignment.Node.Renew();
        SounndPlayEvent.SendEventMessage(SoundType.CommonGetReward);
        // The reward has been granted by now and only its flight is left. No drop, an unknown item
        // or an unreadable number ends just that. Only the first drop flies.
        if (reply!.DropDatas is not [var drop, ..] || TableMgr.Tables.TbProps.GetOrDefault(drop.Id) is not { } item || !ExternalTypeUtil.TryParse(drop.Num, out var amount)) return;
        var isMoney = item.Type is PropsType.Gold or PropsType.Gem;
        var from = Camera.Main?.WorldToScreen(Comps.mImgAssignmentRewardIcon.Node.WorldPosition) ?? default;
        // Money flies as 15 pieces whatever the amount; other items as many as there are, up to
        // the limit: 4 for 4, 30 for 500. The smaller number is taken before the cast, so a huge
        // amount cannot overflow the int.
        FloatItemEvent.SendEventMessage(item.Type, isMoney ? 0 : item.Index, from, isMoney ? 15 : (int)System.Numerics.BigInteger.Min(amount, MostFlying), amount);
    }

    /// <summary>Leads to the place where the task is done.</summary>
    void GoTo(CfgAssignment task)
    {
        // The switch only picks an action, which runs below. The guarded Fight arm must stay above
        // the plain one, which would otherwise take its case. There is no default, so a place
        // without an arm throws.
        Action go = KindOf(task).Place switch
        {
            // On its way to its place the button would stop where it is.
            TaskPlace.Fight when task.TaskActionType == TaskActionType.Adverture && Comps.mBtnBoss.Node.IsActive && !Tween.IsTweening(Comps.mRectBoss) => () => UIMainCombine.Beckon(Comps.mBtnBoss.Node),
            TaskPlace.Fight => () => ShowCommonTipsEvent.SendEventMessage(FightingText),
            TaskPlace.Board => () => UniWindowHelper.GetWindow<UIMainCombine>()?.ShowTask(task),
            TaskPlace.Summons => () => OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Shop, UIShop.SummonPage),
            TaskPlace.Dungeons => () => OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Stage, -1),
            TaskPlace.Mine => () => OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Mine, -1),
            TaskPlace.Heroes => () => UniWindowHelper.TryOpenWindow<UILeaderSelect>(SystemUnLockType.RoleSkill),
            TaskPlace.Relics => () => OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Slime, UISlimeTab.Relics),
            TaskPlace.Blessings => () => UIMainCombine.Beckon(Comps.mBtnAdBuffer.Node),
            TaskPlace.IdleIncome => () => UIMainCombine.Beckon(Comps.mBtnOffline.Node),
            TaskPlace.Plaza => () => OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Square, -1),
        };
        go();
    }
}
