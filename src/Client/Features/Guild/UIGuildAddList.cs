namespace Halvost.UI;

/// <summary>The guilds of the server, for a player without one.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIGuildAddList : UIWindow<UIGuildAddListComps>
{
    const int LeaderText = 5009005, WaitingText = 5009007, JoinText = 5009008, ApplyText = 5009009, FullText = 5009010;

    /// <summary>Seconds between two looks at whether somebody has answered.</summary>
    const double Patience = 15;

    readonly OneAtATime requests = new();
    List<GuildInfoData> guilds = [];
    GuildInfoData? quick;
    double next;

    static int Most => TableMgr.Tables.TbCommon.Data.GuildMaxPlayerNum;

    protected override void OnCreate()
    {
        Comps.mBtnClose.onClick = Close;
        Comps.mBtnQuicAdd.onClick = () => requests.Run(() => Join(quick));
        Comps.mBtnCreate.onClick = () => UniWindowHelper.OpenWindowAsync<UIGuildCreate>();
    }

    protected override void OnRefresh()
    {
        Listen<GuildMemberChangeEvent>(_ => Enter());
        Ask(quiet: false).Forget();
    }

    protected override void OnClose() => Comps.mLVSRectRanks.Clear();

    // Whoever waits learns of a refusal only by looking again.
    protected override void OnUpdate()
    {
        if (Time.UnscaledNow < next || !guilds.Exists(guild => guild.JoinResult == 1)) return;
        Ask(quiet: true).Forget();
    }

    async Task Ask(bool quiet)
    {
        next = Time.UnscaledNow + Patience;
        var result = await GuildService.Inst.RequestGuildList(quiet);
        if (!IsOpen) return;
        if (result.Ok)
        {
            guilds = [.. result.Reply!.GuildInfoData];
            Show();
        }
        else if (!quiet) Close();
    }

    void Show()
    {
        quick = guilds.Find(guild => guild.PlayerNum < Most && guild.AutoAgreeAdd == 1);
        Comps.mBtnQuicAdd.interactable = quick is not null;
        Comps.mLVSRectRanks.Show<GuildAddListCellComps>(guilds.Count, (cell, i) => ShowGuild(cell, guilds[i]));
    }

    void ShowGuild(GuildAddListCellComps cell, GuildInfoData guild)
    {
        var (isWaiting, isFull) = (guild.JoinResult == 1, guild.PlayerNum >= Most);
        GuildLooks.ShowFlag(cell.mImgIconBg, cell.mImgIcon, guild.FlagId, guild.IconId);
        GuildService.GetLv(guild.Exp, out var level, out _);
        cell.mTmpGuildName.Value = guild.Name;
        cell.mTmpName.Value = Text.Escape(L10nHelper.Text(LeaderText, UIHelper.GetShowName(guild)));
        cell.mTmpLv.Value = Amounts.Level(level);
        cell.mTmpPlayerNum.Value = string.Create(CultureInfo.InvariantCulture, $"{guild.PlayerNum}/{Most}");
        var offer = L10nHelper.Text(isWaiting ? WaitingText : isFull ? FullText : guild.AutoAgreeAdd == 1 ? JoinText : ApplyText);
        // Who has just applied isn't told that he has.
        if (cell.mTmpAddText.Value != offer) cell.mBtnAdd.Node.Renew();
        cell.mTmpAddText.Value = offer;
        SpriteLoadHelper.LoadSprite(cell.mImgAdd, isWaiting || isFull ? "kit/button-gray-small" : guild.AutoAgreeAdd == 1 ? "kit/button-green-small" : "kit/button-blue-small");
        cell.mBtnAdd.interactable = !isFull || !isWaiting;
        cell.mBtnAdd.onClick = () => requests.Run(() => Join(guild));
    }


    async Task Join(GuildInfoData? guild)
    {
        if (guild is null) return;
        var result = await GuildService.Inst.RequestGuildJoin(guild.Id);
        if (!result.Ok) GuildLooks.Tell(result.Error);
        // He is in: the window has given way to the hall. Or the guild has begun to choose its members meanwhile.
        if (IsOpen && GuildService.Inst.Data is null) await Ask(quiet: true);
    }

    void Enter()
    {
        if (GuildService.Inst.Data is null || !IsOpen) return;
        Close();
        UniWindowHelper.OpenWindowAsync<UIGuildDetail>();
    }
}
