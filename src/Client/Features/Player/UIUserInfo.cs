namespace Halvost.UI;

/// <summary>The card of another player.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIUserInfo : UIPopup<UIUserInfoComps>
{
    public sealed record Args(S2CGetPlayerInfo Player) : WindowArgs<UIUserInfo>;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mOBtnMask.onClick = Close;
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Comps.mSubTabPlayInfoCompsPlayInfo.Refresh(Given<Args>()!.Player);
    }

    /// <summary>Asks for a player's card and opens it. Nothing opens for one who can't be asked about.</summary>
    public static async Task Open(int uid)
    {
        var result = await UserService.Inst.RequestGetPlayerInfo(uid);
        if (result.Ok) await UniWindowHelper.OpenWindowAsync(new UIUserInfo.Args(result.Reply!));
    }
}
