namespace Halvost.UI;

/// <summary>One letter. User data: the list that it was opened from, and the letter.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIMailDetail : UIPopup<UIMailDetailComps>
{
    const int ClaimText = 5000006, DoneText = 5000001;

    /// <summary>With three rows of things and the button.</summary>
    const float FullHeight = 814, RowHeight = 98, ButtonHeight = 96;
    const int InRow = 5;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnRec.onClick = () =>
        {
            ((UIMail)UserDatas[0]!).RecMail(((MailData)UserDatas[1]!).Id).Forget();
            CloseAnimated();
        };
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        var letter = (MailData)UserDatas[1]!;
        var isDone = letter.MailState == MailState.Receive;
        Comps.mTmpTitle.Value = EmailService.TextOf(letter.Title);
        Comps.mTmpContent.Value = EmailService.TextOf(letter.Content);
        Comps.mTmpTime.Value = UIMail.TimeOf(letter);
        UIMail.ShowRewards(Comps.mRewardPropCompsRewardList, letter);
        Comps.mBtnRec.Node.SetActive(!isDone);
        Comps.mTmpRec.Value = L10nHelper.Text(letter.Rewards.Count > 0 ? ClaimText : DoneText);
        var rows = (Math.Min(letter.Rewards.Count, Comps.mRewardPropCompsRewardList.Count) + InRow - 1) / InRow;
        Comps.mRectContent.Height = FullHeight - (Comps.mRewardPropCompsRewardList.Count / InRow - rows) * RowHeight - (isDone ? ButtonHeight : 0);
    }
}
