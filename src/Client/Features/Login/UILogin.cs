namespace Halvost.UI;

/// <summary>
/// The first window of the game. While things load it shows how far they are; once the servers are known it offers one
/// of them and waits for a tap.
/// </summary>
[Window(Constants.UIMiddleOrder)]
public sealed class UILogin : UIWindow<UILoginComps>
{
    public sealed record Args(float From, float To, float Seconds, int UpTipsId = 0, int DownTipsId = 0) : WindowArgs<UILogin>;

    const float longTime = 120;
    public const int EnteringText = 20002;

    static readonly string[] dots = [".", "..", "..."];

    S2CServerInfos? serverInfos;
    bool loggingIn;

    protected override void OnCreate()
    {
        Comps.mOBtnMask.onClick += () => OnOBtnMaskClicked().Forget();
        Comps.mBtnServer.onClick += OnBtnServerClicked;
        Comps.mSpineMage.SetAttachment("weapon", "held/weapon-22");
    }

    /// <summary>Opened with where the bar starts and ends, the seconds that it takes, and the text ids of both tips.</summary>
    protected override void OnRefresh()
    {
        Listen<UILoginUpdateTipsEvent>(OnHandleMessage);
        ShowStart(false);
        var (from, to, seconds, upTips, downTips) = Given<Args>()!;
        MoveBar(from, to, seconds < 0 ? longTime : seconds, null);
        RefreshTopTipsAnim(upTips);
        Comps.mTxtDownTips.Value = L10nHelper.Text(downTips);
        Comps.mTxtVer.Value = Comps.mTxtOpenId.Value = "";
    }

    void MoveBar(float from, float to, float seconds, Action? onOver)
    {
        var bar = Comps.mSliderProgress;
        Tween.Kill(bar);
        if (from >= 0) bar.Value = from;
        bar.DoValue(to, seconds).OnComplete(onOver);
    }

    void RefreshTopTipsAnim(int textId)
    {
        var tip = Comps.mTxtUpTips;
        Tween.Kill(tip);
        tip.Value = L10nHelper.Text(textId);
        if (textId == 0) return;
        var text = tip.Value;
        Tween.Values(0, dots.Length, dots.Length, (int value) => tip.Value = text + dots[value % dots.Length]).SetEase(Ease.Linear).SetLoops(-1).SetId(tip);
    }

    void OnHandleMessage(UILoginUpdateTipsEvent e)
    {
        ShowStart(false);
        MoveBar(e.StartProgress, e.EndProgress, e.ProgressTime, e.OnProgressOver);
        if (e.UpTipsId != -1) RefreshTopTipsAnim(e.UpTipsId);
        if (e.DownTipsId != -1) Comps.mTxtDownTips.Value = L10nHelper.Text(e.DownTipsId);
    }

    void ShowStart(bool start)
    {
        Comps.mSliderProgress.Node.SetActive(!start);
        Comps.mTxtUpTips.Node.SetActive(!start);
        Comps.mTxtDownTips.Node.SetActive(!start);
        Comps.mBtnServer.Node.SetActive(start);
        Comps.mOBtnMask.Node.SetActive(start);
        Comps.mTmpClickTips.Node.SetActive(start);
    }

    /// <summary>The servers are known: a tap starts the game.</summary>
    public void ShowBtnServer(S2CServerInfos infos)
    {
        (serverInfos, loggingIn) = (infos, false);
        var id = GetDefaultServerId();
        Comps.mTmpCurServerName.Value = ServicesMgr.GetServerName(infos, id);
        var isNew = infos.Infos.FirstOrDefault(s => s.Id == id)?.State == ServerState.Opening;
        Comps.mImgCurServerState.Sprite = Templates.Sprites?.Invoke(isNew ? "login/state-new" : "login/state-full");
        ShowStart(true);
    }

    /// <summary>Where the player was last, else the newest open server; 0 when there is none.</summary>
    public int GetDefaultServerId() => serverInfos switch
    {
        null => 0,
        { LastServerId: not 0 } infos => infos.LastServerId,
        var infos => infos.Infos.LastOrDefault(s => s.State == ServerState.Opening)?.Id ?? 0,
    };

    void OnBtnServerClicked()
    {
        if (!loggingIn && serverInfos is not null) UniWindowHelper.OpenWindowAsync(new UIServerChoose.Args(serverInfos, this));
    }

    Task OnOBtnMaskClicked() => LoginServer(GetDefaultServerId());

    /// <summary>Enters a server. Taps meanwhile are ignored; a failure is told with the offer to try again.</summary>
    public async Task LoginServer(int serverId)
    {
        if (loggingIn || serverInfos is null || TellBan(serverId)) return;
        loggingIn = true;
        ShowStart(false);
        MoveBar(0, 1, 10, null);
        RefreshTopTipsAnim(EnteringText);
        var error = (await ServicesMgr.Inst.RequestServerLogin(serverId)).Error;
        // Whoever is in stays in: the game goes on to load.
        if (error == ErrorCode.None) return;
        loggingIn = false;
        ShowStart(true);
        // An invalid token has its own dialog, and the game quits.
        if (error == ErrorCode.TokenInvalid) return;
        var (title, text) = ServicesMgr.Explain(error);
        ShowConfirmEvent.Send(title, text, () => LoginServer(serverId).Forget(), showClose: true);
    }

    bool TellBan(int serverId)
    {
        var now = TimeHelper.GetTimeStamp();
        if (serverInfos!.Previews.FirstOrDefault(p => p.Id == serverId) is not { } hero || hero.BanTimeStamp <= now) return false;
        const int bannedText = 594042;
        ShowConfirmEvent.Send("", L10nHelper.Text(bannedText, ServicesMgr.GetServerName(serverInfos, serverId), TimeHelper.InWords(hero.BanTimeStamp - now)), maskIsConfirm: true);
        return true;
    }

    protected override void OnClose()
    {
        Tween.Kill(Comps.mSliderProgress);
        Tween.Kill(Comps.mTxtUpTips);
    }
}
