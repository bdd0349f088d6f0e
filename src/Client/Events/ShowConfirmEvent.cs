namespace Halvost.Game;

/// <summary>Shows a dialog with a confirm button, in the next frame: after the handlers that are running now.</summary>
/// <param name="MaskIsConfirm">A tap outside the dialog confirms.</param>
/// <param name="ShowClose">A close button leaves the dialog without confirming.</param>
/// <param name="MiddleOrLeft">The text is centred, not left-aligned.</param>
public sealed record ShowConfirmEvent(
    string Title, string Tips, Action? OnConfirm, bool MaskIsConfirm, bool ShowClose, bool MiddleOrLeft) : IEventMessage
{
    public static void Send(
        string title, string tips, Action? onConfirm = null, bool maskIsConfirm = false, bool showClose = false, bool middleOrLeft = true) =>
        Events.Post(new ShowConfirmEvent(title, tips, onConfirm, maskIsConfirm, showClose, middleOrLeft));

    public static void Send(
        int titleId, int tipsId, Action? onConfirm = null, bool maskIsConfirm = false, bool showClose = false, bool middleOrLeft = true) =>
        Send(L10nHelper.Text(titleId), L10nHelper.Text(tipsId), onConfirm, maskIsConfirm, showClose, middleOrLeft);
}
