/*
 * Shows the letter from Args and fits the height of its content to the rows of things in it. The
 * button claims through the mailbox's RecMail, so the reply is handled there, and this window
 * closes without waiting for it.
 */
namespace Halvost.UI;

/// <summary>One letter.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIMailDetail : UIPopup<UIMailDetailComps>
{
    public sealed record Args(UIMail List, MailData Letter) : WindowArgs<UIMailDetail>;

    const int DoneText = 5000001;

    /// <summary>With three rows of things and the button.</summary>
    const float FullHeight = 814, RowHeight = 98, ButtonHeight = 96;
    const int InRow = 5;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnRec.onClick = () =>
        {
            // Read at the tap, as the handler is set once in OnCreate and the letter comes with
            // the opening.
            var (list, letter) = Given<Args>()!;
            list.RecMail(letter.Id).Forget();
            CloseAnimated();
        };
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        var letter = Given<Args>()!.Letter;
        var isDone = letter.MailState == MailState.Receive;
        Comps.mTmpTitle.Value = EmailService.TextOf(letter.Title);
        Comps.mTmpContent.Value = EmailService.TextOf(letter.Content);
        Comps.mTmpTime.Value = UIMail.TimeOf(letter);
        UIMail.ShowRewards(Comps.mRewardPropCompsRewardList, letter);
        Comps.mBtnRec.Node.SetActive(!isDone);
        Comps.mTmpRec.Value = L10nHelper.Text(letter.Rewards.Count > 0 ? TextId.Claim : DoneText);
        // Rounds up, and counts no more things than there are cells: 11 things give (11 + 4) / 5 =
        // 3 rows, none give 0.
        var rows = (Math.Min(letter.Rewards.Count, Comps.mRewardPropCompsRewardList.Count) + InRow - 1) / InRow;
        // With 15 cells, a claimed letter with 2 things has 1 row: 814 - (3 - 1) * 98 - 96 = 522.
        Comps.mRectContent.Height = FullHeight - (Comps.mRewardPropCompsRewardList.Count / InRow - rows) * RowHeight - (isDone ? ButtonHeight : 0);
    }
}
