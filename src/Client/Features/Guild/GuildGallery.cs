namespace Halvost.UI;

/// <summary>The guild's windows in their states. What the server would do is done here.</summary>
static class GuildGallery
{
    const int Own = 1024;

    static readonly string[] names = ["Moonberry", "小灰", "달빛토끼", "Captain Oak", "Bo", "FernWillow", "老王", "Sir Reginald", "Pip"];
    static readonly string[] guilds = ["Night Owls", "铁叶", "달빛수호대", "Ashen Crown", "Weekenders", "茶馆", "Last Hit"];

    static GuildData data = new();

    static int Now => (int)TimeHelper.GetTimeStamp();

    internal static PlayerBaseData Card(int uid)
    {
        if (uid == Own) return UserService.Inst.PlayerData.BaseData.Clone();
        var card = PlayerGallery.Record(uid, names[uid % names.Length]).BaseData;
        if (uid % 4 > 1) card.TitleId = 0;
        card.Power = $"{(40 - uid) * 31}0000000";
        return card;
    }

    static GuildRoleData Member(int uid, GuildMemberType type) => new()
    {
        BaseData = Card(uid), MemberType = type, Contribution = Math.Max(0, 2480 - uid % 40 * 83), OnlineStatus = uid == Own || uid % 3 == 0 ? 1 : 0, OfflineTime = Now - uid * 5300,
    };

    static GuildInfoData Info(int number, int players, bool isOpen, int exp = 5200) => new()
    {
        Id = 230001 + number, Name = guilds[number % guilds.Length], AdminName = names[(number + 2) % names.Length], FlagId = TableMgr.Tables.TbProps.OfType(PropsType.GuildBox)[number * 5 % 12].Id,
        IconId = TableMgr.Tables.TbProps.OfType(PropsType.GuildIcon)[number * 7 % 12].Id, PlayerNum = players, AutoAgreeAdd = isOpen ? 1 : 0, Exp = exp,
    };

    internal static async Task Enter(GuildMemberType own = GuildMemberType.None, int others = 16, int applicants = 0, int exp = 1890, int built = 0)
    {
        await MainGallery.Open(login =>
        {
            GalleryPlayer.SetProp(login, PropsType.GuildCoin, 340);
            GalleryPlayer.SetProp(login, PropsType.Gem, 1280);
        });
        data = new()
        {
            GuildInfoData = Info(0, others + 1, true, exp), GuildShop = new() { ResetTime = Now + 3 * 86400 + 4000 }, GuildBuildData = new() { FreeBuildCnt = Math.Min(1, built), GemBuildCnt = Math.Max(0, built - 1) },
            GuildRoleDatas = { Member(Own, own) }, ReviewList = { Enumerable.Range(31, applicants).Select(Card) },
        };
        for (var i = 1; i <= others; i++)
            data.GuildRoleDatas.Add(Member(i, i == 1 && own != GuildMemberType.HuiZhang ? GuildMemberType.HuiZhang : i is 2 or 3 && others > 4 && (own == GuildMemberType.None || i == 2) ? GuildMemberType.FuHuiZhang : GuildMemberType.None));
        GalleryPlayer.Answer<C2SGuildData>(_ => new S2CGuildData { GuildData = data });
        GalleryPlayer.Answer<C2SGetPlayerInfo>(request => PlayerGallery.Record(request.UId));
        GalleryPlayer.Answer<C2SGuildSignIn>(Build);
        GalleryPlayer.Answer<C2SGuildMgr>(_ => new S2CGuildMgr());
        GalleryPlayer.Answer<C2SGuildMemberMgr>(_ => new S2CGuildMemberMgr());
        GalleryPlayer.Answer<C2SGuildExit>(_ => new S2CGuildExit());
        await GuildService.Inst.RequestGuildData();
        // He knows his guild already.
        GuildService.Inst.TakeWelcome();
        NetworkMgr.Inst.Deliver(new S2CMsgChat { ChatInfos = { new ChatInfo { Channel = ChatChannel.Guild, MessageId = 5009422, Time = Now, BaseData = Card(5) } } });
    }

    static S2CGuildSignIn Build(C2SGuildSignIn request)
    {
        var (common, builds) = (TableMgr.Tables.TbCommon.Data, data.GuildBuildData);
        var reply = new S2CGuildSignIn { DropDatas = { new DeltaProps { Id = common.GuildFreeBuildRewardProp.Id, Num = "20" } } };
        if (request.Opcode == GuildService.OpFreeBuild) builds.FreeBuildCnt++;
        else reply.CostDatas.Add(new DeltaProps { Id = common.GuildGemBuildCost.Id, Num = $"{GuildBuilds.GemPrice(common, builds.GemBuildCnt++)}" });
        (reply.GuildBuildData, reply.Exp, reply.Contribution) = (builds, data.GuildInfoData.Exp + 10, 2010);
        return reply;
    }

    internal static async Task<T> Open<T>() where T : UIWindow
    {
        await UniWindowHelper.OpenWindowAsync<T>();
        return await GalleryPlayer.Sees<T>(0);
    }

    // ---- without a guild ----

    static async Task<UIGuildAddList> List()
    {
        await MainGallery.Open();
        GalleryPlayer.Answer<C2SGuildList>(_ => new S2CGuildList
        {
            GuildInfoData = { Info(0, 27, true, 9000), Info(1, 19, true), Info(2, 14, true, 900), Info(3, 25, false, 14000), With(Info(4, 17, false), joinResult: 1), Info(5, 30, true, 30000), Info(6, 30, false, 26000) },
        });
        GalleryPlayer.Answer<C2SGuildJoin>(request => new S2CGuildJoin());
        return await Open<UIGuildAddList>();

        static GuildInfoData With(GuildInfoData info, int joinResult)
        {
            info.JoinResult = joinResult;
            return info;
        }
    }

    [GalleryEntry("guild-list", Seconds = 0.5)]
    static Task ShowList(GalleryStage stage) => List();

    [GalleryEntry("guild-found", Seconds = 0.5)]
    static async Task ShowCreate(GalleryStage stage)
    {
        await List();
        (await Open<UIGuildCreate>()).Comps.mInputName.Value = "Night Owls";
    }

    [GalleryEntry("guild-found-flag", Seconds = 0.5)]
    static async Task ShowFirstFlag(GalleryStage stage)
    {
        await List();
        await GalleryFinger.Tap((await Open<UIGuildCreate>()).Comps.mBtnChangeIcon.Node);
        await Tasks.Delay(0.3);
    }

    // ---- the hall ----

    [GalleryEntry("guild", Seconds = 0.6)]
    static async Task ShowHall(GalleryStage stage)
    {
        await Enter();
        await Open<UIGuildDetail>();
    }

    [GalleryEntry("guild-new", Seconds = 0.6)]
    static async Task ShowNewHall(GalleryStage stage)
    {
        await Enter(GuildMemberType.HuiZhang, others: 0, exp: 0);
        await Open<UIGuildDetail>();
    }

    static async Task Join(int others)
    {
        await Enter(others == 0 ? GuildMemberType.HuiZhang : GuildMemberType.None, others);
        GalleryPlayer.Answer<C2SGuildExit>(_ => new S2CGuildExit());
        GalleryPlayer.Answer<C2SGuildJoin>(_ => new S2CGuildJoin { GuildData = data });
        await GuildService.Inst.RequestGuildExit();
        await GuildService.Inst.RequestGuildJoin(1);
        await Open<UIGuildDetail>();
    }

    [GalleryEntry("guild-welcome", Seconds = 1.8)]
    static Task ShowWelcome(GalleryStage stage) => Join(16);

    [GalleryEntry("film-guild-founded", Seconds = 0.1)]
    static Task FilmFounded(GalleryStage stage) => Join(0);

    // ---- members ----

    [GalleryEntry("guild-members", Seconds = 0.5)]
    static async Task ShowMembers(GalleryStage stage)
    {
        await Enter();
        await Open<UIGuildDetailMgr>();
    }

    [GalleryEntry("guild-members-vice", Seconds = 0.5)]
    static async Task ShowMembersToVice(GalleryStage stage)
    {
        await Enter(GuildMemberType.FuHuiZhang, applicants: 3, built: 1);
        await Open<UIGuildDetailMgr>();
    }

    [GalleryEntry("guild-members-leader", Seconds = 0.5)]
    static async Task ShowMembersToLeader(GalleryStage stage)
    {
        await Enter(GuildMemberType.HuiZhang, applicants: 2, built: 6, exp: 100_000);
        await Open<UIGuildDetailMgr>();
    }

    [GalleryEntry("guild-member-actions", Seconds = 0.5)]
    static async Task ShowActions(GalleryStage stage)
    {
        await Enter(GuildMemberType.HuiZhang);
        var window = await Open<UIGuildDetailMgr>();
        await Tasks.Delay(0.2);
        await GalleryFinger.Tap(window.Comps.mLVSRectRanks.Content![2]);
        await Tasks.Delay(0.3);
    }

    [GalleryEntry("guild-leave", Seconds = 0.5)]
    static async Task ShowLeave(GalleryStage stage)
    {
        await Enter();
        await Open<UIGuildDetailMgr>();
        await Open<UIGuildExitTip>();
    }

    [GalleryEntry("guild-end", Seconds = 0.5)]
    static async Task ShowEnd(GalleryStage stage)
    {
        await Enter(GuildMemberType.HuiZhang, others: 0);
        await Open<UIGuildDetailMgr>();
        await Open<UIGuildExitTip>();
    }

    [GalleryEntry("film-guild-build", Seconds = 1)]
    static async Task FilmBuild(GalleryStage stage)
    {
        await Enter();
        var window = await Open<UIGuildDetailMgr>();
        await Tasks.Delay(0.3);
        await GalleryFinger.Tap(window.Comps.mBtnFreeBuild.Node);
        stage.Roll();
        await Tasks.Delay(1.2);
        if (UniWindowHelper.GetWindow<UICommGet>() is { IsOpen: true } rewards) await GalleryFinger.Tap(rewards.Comps.mBtngetReward.Node);
    }

    // ---- management ----

    static async Task<UIGuildMgr> Manage(int applicants)
    {
        await Enter(GuildMemberType.HuiZhang, applicants: applicants);
        await Open<UIGuildDetailMgr>();
        return await Open<UIGuildMgr>();
    }

    [GalleryEntry("guild-applicants", Seconds = 0.5)]
    static Task ShowApplicants(GalleryStage stage) => Manage(5);

    [GalleryEntry("guild-applicants-vice", Seconds = 0.5)]
    static async Task ShowApplicantsToVice(GalleryStage stage)
    {
        await Enter(GuildMemberType.FuHuiZhang, applicants: 3);
        await Open<UIGuildDetailMgr>();
        await Open<UIGuildMgr>();
    }

    [GalleryEntry("guild-applicants-none", Seconds = 0.5)]
    static Task ShowNoApplicants(GalleryStage stage) => Manage(0);

    [GalleryEntry("guild-flag", Seconds = 0.5)]
    static async Task ShowFlags(GalleryStage stage)
    {
        var window = await Manage(0);
        await Tasks.Delay(0.3);
        await GalleryFinger.Tap(window.Comps.mBtnPageTabs[0].Node);
    }

    [GalleryEntry("guild-rename", Seconds = 0.5)]
    static async Task ShowRename(GalleryStage stage)
    {
        await Enter(GuildMemberType.HuiZhang);
        await Open<UIGuildDetailMgr>();
        await Open<UIGuildNameChange>();
    }

    // ---- the other ways ----

    static async Task Show<T>() where T : UIWindow
    {
        await Enter();
        await Open<UIGuildDetail>();
        await Open<T>();
    }

    [GalleryEntry("guild-mall", Seconds = 0.5)]
    static Task ShowMall(GalleryStage stage) => Show<UIGuildMall>();

    [GalleryEntry("guild-ranking", Seconds = 0.5)]
    static Task ShowRanking(GalleryStage stage) => Show<UIGuildRank>();

    [GalleryEntry("guild-tree", Seconds = 0.5)]
    static Task ShowTree(GalleryStage stage) => Show<UIGuildTree>();

    [GalleryEntry("guild-level", Seconds = 0.5)]
    static Task ShowLevels(GalleryStage stage) => Show<UIGuildRule>();

    [GalleryEntry("guild-tasks", Seconds = 0.5)]
    static Task ShowTasks(GalleryStage stage) => Show<UIGuildQuest>();

    [GalleryEntry("guild-card", Seconds = 0.5)]
    static Task ShowCard(GalleryStage stage) => Show<UIGuildVip>();
}
