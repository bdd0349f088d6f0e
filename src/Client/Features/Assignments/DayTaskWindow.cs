/*
 * Shows a day's tasks as rows and hands out their rewards, while the subclass supplies the list,
 * the progress, the claimed ids and the request. Fill works out an offer for each task, and the
 * offer decides what the button does: claim at once, watch a video first, or open the card shop.
 * The direct way and the video way both end in Take, which plays the reward only when Claim
 * succeeds. The base refills only when a system unlocks, so a subclass must listen for changes of
 * its own data.
 */
namespace Halvost.UI;

/// <summary>The tasks of a day, at home or in the mine. A reward is taken freely, after a video, or by the owner of a card.</summary>
public abstract class DayTaskWindow<T> : UIPopup<T>, IAdAction where T : class, IHolder<T>
{
    readonly OneAtATime claims = new();
    protected const int ByVideo = 1;
    const int WithCard = 2;

    /// <summary>Whose video is being watched.</summary>
    (IDayTask Task, TaskCellComps Cell)? asked;

    protected abstract RecycleList Rows { get; }
    protected abstract Text Time { get; }
    protected abstract IReadOnlyList<IDayTask> Tasks { get; }
    protected abstract MapField<int, int> Progress { get; }
    protected abstract RepeatedField<int> Claimed { get; }
    protected abstract bool HasCard { get; }

    /// <summary>The name of the card, for a button.</summary>
    protected abstract int CardName { get; }

    /// <summary>Windows that make room for the shop that sells the card.</summary>
    protected abstract IReadOnlyList<Type> Way { get; }

    protected abstract Task<(bool Ok, RepeatedField<Buf.DeltaProps>? Drops)> Claim(int id);

    protected override void OnRefresh()
    {
        base.OnRefresh();
        this.CountDown(Time, TimeHelper.Tomorrow, left => L10nHelper.Text(TextId.NewIn, TimeHelper.Seconds2MaxUnit(left)), CloseAnimated);
        // New tasks come with what opens.
        Listen<SystemUnLockChange>(_ => Fill());
        Rows.Clear();
        Fill();
    }

    protected void Fill()
    {
        // Read once per fill: the subclasses build a new sorted list at each read, and all cells
        // must index the same one.
        var tasks = Tasks;
        Rows.Show<TaskCellComps>(tasks.Count, (cell, i) => Fill(cell, tasks[i]));
    }

    protected virtual void Fill(TaskCellComps cell, IDayTask task)
    {
        var count = Progress.TryGetValue(task.Id, out var progress) ? progress : 0;
        var offer = Offer(task, count);
        cell.Show(L10nHelper.Text(task.Localization, Math.Min(count, task.NumRequire), task.NumRequire), count, task.NumRequire,
            task.Reward.DropsId, task.Reward.Num, offer, offer == TaskOffer.Card ? CardName : TextId.Claim);
        // Comes after Show, which sets onClick to null.
        cell.mBtnClaim.onClick = offer switch
        {
            TaskOffer.Claim => () => claims.Run(() => Take(task, cell)),
            TaskOffer.Video => () => Watch(task, cell),
            TaskOffer.Card => GetCard,
            _ => null,
        };
    }

    /// <summary>
    /// The order of the tests matters. A card task without the card gives Card even at 0 of 5,
    /// since that test stands before the one for progress; with the card the same task gives None
    /// up to 4 of 5 and Claim from 5.
    /// </summary>
    TaskOffer Offer(IDayTask task, int count) =>
        Claimed.Contains(task.Id) ? TaskOffer.Claimed
        : task.ReceiveType == WithCard && !HasCard ? TaskOffer.Card
        : count < task.NumRequire ? TaskOffer.None
        : task.ReceiveType == ByVideo ? TaskOffer.Video
        : TaskOffer.Claim;

    protected virtual void Watch(IDayTask task, TaskCellComps cell)
    {
        // OnAdReward is told only the type of the ad, so the task and its cell wait here for it.
        asked = (task, cell);
        Videos.Watch(this, TableMgr.Tables.TbAdConfig.GetByAdType(AdType.Task)!);
    }

    public void OnAdReward(AdType adType)
    {
        if (asked is not var (task, cell)) return;
        // Emptied before the claim, so that a second call for the same video finds nothing to
        // claim.
        asked = null;
        Take(task, cell).Forget();
    }

    async Task Take(IDayTask task, TaskCellComps cell)
    {
        var (isDone, drops) = await Claim(task.Id);
        if (!isDone) return;
        SounndPlayEvent.SendEventMessage(SoundType.CommonGetReward, 256, false);
        SdkEventHelp.Current?.TaskDay(task.Id, 0);
        drops!.Handler(cell.mRewardPropCompsReward.Root);
    }

    void GetCard()
    {
        // If the shop does not open, the windows in Way stay as they are.
        if (!UISecretShop.OpenCards()) return;
        foreach (var window in Way) UniWindowHelper.CloseWindow(window);
    }

}
