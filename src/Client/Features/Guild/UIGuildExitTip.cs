namespace Halvost.UI;

/// <summary>Asks whether the player really wants to leave. The last one ends the guild by it.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIGuildExitTip : GuildPopup<UIGuildExitTipComps>
{
    const int LeaveText = 5009071, EndText = 5009072;

    readonly OneAtATime requests = new();

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnNo.onClick = CloseAnimated;
        Comps.mBtnYes.onClick = () => requests.Run(Leave);
    }

    protected override void OnOpen() =>
        Comps.mTmpContent.Value = string.Format(System.Globalization.CultureInfo.InvariantCulture, L10nHelper.Text(Data.GuildRoleDatas.Count == 1 ? EndText : LeaveText), Data.GuildInfoData.Name);

    // All windows of the guild go with it.
    static async Task Leave()
    {
        var result = await Service.RequestGuildExit();
        if (!result.Ok) GuildLooks.Tell(result.Error);
    }
}
