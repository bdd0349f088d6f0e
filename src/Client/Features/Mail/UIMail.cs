/*
 * Draws the player's letters from EmailService and lets him claim, delete or open them. RecMail
 * and DelMail only send requests; the service changes its data and sends MailChangeEvent, which
 * brings InitData to redraw the list. UIMailDetail claims through RecMail too, and uses TimeOf and
 * ShowRewards for its own view.
 */
namespace Halvost.UI;

/// <summary>All letters of the player.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIMail : UIPopup<UIMailComps>
{
    const int GoneText = 491001, ClaimInText = 5012001;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnRecAll.onClick = () => RecMail("").Forget();
        Comps.mBtnDelRead.onClick = () => DelMail("").Forget();
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Listen<MailChangeEvent>(_ => InitData());
        InitData();
        // The letters known so far are drawn already; the reply raises MailChangeEvent and so
        // draws them again.
        EmailService.Inst.RequestEmailList(quiet: true).Forget();
    }

    protected override void OnClose() => Comps.mLVSRectList.Clear();

    public void InitData()
    {
        // A reply puts a new list into the service, so the count and the callback below share this
        // one.
        var letters = EmailService.Inst.Data;
        Comps.mTransEmpty.SetActive(letters.Count == 0);
        // Letters that were read but not claimed count too; those that have not started do not.
        Comps.mBtnRecAll.interactable = letters.Any(letter => letter.MailState != MailState.Receive && letter.StartTime <= TimeHelper.GetTimeStamp());
        Comps.mBtnDelRead.interactable = letters.Any(letter => letter.MailState is MailState.Read or MailState.Receive);
        Comps.mLVSRectList.Show<MailCellComps>(letters.Count, (cell, i) => Fill(cell, letters[i]));
    }

    void Fill(MailCellComps cell, MailData letter)
    {
        // The content decides the button: with text there is only the one for reading, whether
        // claimed or not. Without text it is the one for claiming, or the done mark once claimed.
        var (isNew, isDone, hasText) = (letter.MailState == MailState.None, letter.MailState == MailState.Receive, letter.Content.Length > 0);
        SpriteLoadHelper.LoadSprite(cell.mImgBg, isDone ? "kit/row-claimed" : "kit/row");
        cell.mTransState.SetActive(isNew);
        cell.mImgUnread.Node.SetActive(isNew);
        cell.mImgOpened.Node.SetActive(!isNew);
        cell.mTmpTitle.Value = EmailService.TextOf(letter.Title);
        cell.mTmpTime.Value = TimeOf(letter);
        ShowRewards(cell.mRewardPropCompsRewardList, letter);
        cell.mBtnRead.Node.SetActive(hasText);
        cell.mBtnRec.Node.SetActive(!hasText && !isDone);
        cell.mTransDone.SetActive(!hasText && isDone);
        cell.mBtnRead.onClick = () => UniWindowHelper.OpenWindowAsync(new UIMailDetail.Args(this, letter));
        cell.mBtnRec.onClick = () => RecMail(letter.Id).Forget();
    }

    /// <summary>When it can be claimed, or when it is gone.</summary>
    internal static string TimeOf(MailData letter)
    {
        var now = TimeHelper.GetTimeStamp();
        // Before the start it counts down to the start, afterwards to the end. A letter that
        // starts in 3600 seconds gives ClaimInText with 3600; one that has ended is held at 0.
        var (text, until) = now < letter.StartTime ? (ClaimInText, letter.StartTime) : (GoneText, letter.EndTime);
        return L10nHelper.Text(text, TimeHelper.Seconds2MaxUnit(Math.Max(0, until - now)));
    }

    internal static void ShowRewards(List<RewardPropComps> cells, MailData letter)
    {
        // Things that the table does not know are dropped first, so that they leave no gap between
        // the cells.
        var things = letter.Rewards.Where(thing => TableMgr.Tables.TbProps.GetOrDefault(thing.Key) is not null).ToList();
        for (var i = 0; i < cells.Count; i++)
        {
            var cell = cells[i];
            cell.Root.SetActive(i < things.Count);
            // Things beyond the last cell are not shown.
            if (i >= things.Count) continue;
            // A variable of its own for each pass: the click runs later, when i has moved on.
            var id = things[i].Key;
            // The count is written as text and may exceed any built-in integer; a text that is no
            // number throws.
            cell.SetProp(id, BigInteger.Parse(things[i].Value, CultureInfo.InvariantCulture));
            cell.mTransRec.SetActive(letter.MailState == MailState.Receive);
            cell.SetClick(() => UniWindowHelper.ShowResTips(id, cell.Root.WorldPosition));
        }
    }

    /// <param name="id">Empty claims every letter that can be claimed.</param>
    public async Task RecMail(string id)
    {
        // With no letters at all there is nothing to ask the server for.
        if (EmailService.Inst.Data.Count == 0)
        {
            Log.Info("没有邮件");
            return;
        }
        var result = await EmailService.Inst.RequestRewardRecv(id);
        if (result.Ok) result.Reply!.DropDatas.HandlerUICommGet();
    }

    /// <param name="id">Empty throws away all that the player is done with.</param>
    public async Task DelMail(string id)
    {
        if (EmailService.Inst.Data.Count == 0) Log.Info("没有邮件");
        else await EmailService.Inst.RequestRemove(id);
    }
}
