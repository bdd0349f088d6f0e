namespace Halvost.Game;

/// <summary>Shows a dialog with a confirm button, in the next frame: after the handlers that are running now.</summary>
/// <param name="MaskIsConfirm">A tap outside the dialog confirms.</param>
/// <param name="ShowClose">A close button leaves the dialog without confirming.</param>
/// <param name="MiddleOrLeft">The text is centred, not left-aligned.</param>
/// <param name="Spends">Who confirms pays for something.</param>
public sealed record ShowConfirmEvent(
    string Title, string Tips, Action? OnConfirm, bool MaskIsConfirm, bool ShowClose, bool MiddleOrLeft, bool Spends) : IEventMessage
{
    /// <summary>Gems that nobody is to lose with one touch: half a day's income.</summary>
    const int Dear = 1000;

    public static void Send(
        string title, string tips, Action? onConfirm = null, bool maskIsConfirm = false, bool showClose = false, bool middleOrLeft = true, bool spends = false) =>
        Events.Post(new ShowConfirmEvent(title, tips, onConfirm, maskIsConfirm, showClose, middleOrLeft, spends));

    public static void Send(
        int titleId, int tipsId, Action? onConfirm = null, bool maskIsConfirm = false, bool showClose = false, bool middleOrLeft = true, bool spends = false) =>
        Send(L10nHelper.Text(titleId), L10nHelper.Text(tipsId), onConfirm, maskIsConfirm, showClose, middleOrLeft, spends);

    /// <summary>Pays gems, if there are enough. Where it is much, the player is asked first.</summary>
    /// <param name="what">What they are for.</param>
    /// <param name="price">As it is now; 0 for what can't be bought any more. While the question stands it may rise or end, and then nothing is bought.</param>
    public static void SpendGems(string what, Func<int> price, Action pay)
    {
        var said = price();
        if (said == 0 || ShowCommonTipsEvent.CheckPropsNumThenSendTips(PropsType.Gem, 0, said)) return;
        if (said < Dear) pay();
        else Send(what, L10nHelper.Text(TextId.SpendGems, Amounts.Of(PropsType.Gem, said)), () =>
        {
            if (price() is > 0 and var now && now <= said) pay();
        }, showClose: true, spends: true);
    }
}
