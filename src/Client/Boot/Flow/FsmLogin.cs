namespace Halvost.Game;

/// <summary>From the host's account to a player who is logged in on a server.</summary>
public sealed class FsmLogin : IStateNode
{
    const int failedText = 20201, wrongAccountText = 20204;

    readonly EventGroup eventGroup = new();
    StateMachine machine = null!;

    public void OnCreate(StateMachine machine) => this.machine = machine;
    public void OnUpdate() { }
    public void OnExit() => eventGroup.RemoveAllListener();

    public void OnEnter()
    {
        Log.Info("开始登录");
        GameEventId.Track(GameEventId.StartGameLogin);
        // Gifts that come with the login wait for the main page.
        WindowPopupMgr.Inst.MayShow = static () => false;
        SdkLogin();
    }

    void SdkLogin() => SdkMgr.Inst.cvSdkLogin(
        success => OnSdkLogin(success[0]).Forget(),
        fail => Again($"{L10nHelper.GetLanguage(failedText)}\n{fail.FirstOrDefault()}").Forget());

    async Task Again(string text)
    {
        await ServicesMgr.Confirm("", text);
        SdkLogin();
    }

    async Task OnSdkLogin(string credential)
    {
        if (credential.Length == 0)
        {
            await Again(L10nHelper.Text(wrongAccountText));
            return;
        }
        // A machine without a host's account: the server knows it by what it was given at its first login.
        if (credential != "PC")
        {
            GameEventId.Track(GameEventId.EndSdkLogin);
            LocalDataMgr.Inst.SetString(Constants.AuthKey, credential, true);
        }
        await LoginNew();
    }

    async Task LoginNew()
    {
        if (OwnWorld.News?.Invoke() is var (title, text))
        {
            OwnWorld.News = null;
            await ServicesMgr.Confirm(title, text);
        }
        var isIn = await ServicesMgr.Inst.Login(false, true);
        GameEventId.Track(GameEventId.EndFirstLogin);
        if (!isIn) return;
        eventGroup.AddListener<ServerLoginSuccussEvent>(OnLoginSuccessNew);
        if (await ServicesMgr.Inst.LoadServerInfos() is not { } infos) return;
        GameEventId.Track(GameEventId.EndGetServers);
        UniWindowHelper.GetWindow<UILogin>()?.ShowBtnServer(infos);
        StartTimes.Mark("ready for the first tap");
    }

    void OnLoginSuccessNew(ServerLoginSuccussEvent message)
    {
        var uid = UserService.Inst.PlayerData.BaseData.PlayerUid;
        GuideMgr.Inst.TryAddTodoGuide(TableMgr.Tables.TbInitial.Data.InitialGuide);
        Log.Info($"登录成功! ServerUid:{uid}");
        GameEventId.Track(GameEventId.EndGameLogin);
        SdkMgr.Inst.setLoginAccount(uid.ToString(System.Globalization.CultureInfo.InvariantCulture), "TapTap");
        machine.ChangeState<FsmLoading>();
    }
}
