using Halvost.Tests.Net;

namespace Halvost.Tests.Guild;

/// <summary>A player among the guilds of his server, from the first application to the end of his own guild.</summary>
public sealed class GuildLifeTests : IDisposable
{
    static readonly DateTime noon = new(2026, 3, 4, 4, 0, 0, DateTimeKind.Utc);
    static readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("halvost");

    readonly Online online = new(new() { Developer = true, Folder = Path.Combine(folder.FullName, Guid.NewGuid().ToString()) }, Field.Rows(), noon);

    public GuildLifeTests()
    {
        online.Enter(23);
        Change(player =>
        {
            player.Pass(SystemUnLockType.Union);
            player.Bag.Add(PropsType.Gem, 100_000);
        });
    }

    public void Dispose() => online.Dispose();

    static GuildService Service => GuildService.Inst;
    static GuildData Data => Service.Data!;
    Guilds Guilds => online.World.Guilds(23);
    GuildRecord Record => Guilds.Of(online.Player.Uid)!;

    void Login() => Assert.True(online.Until(ServicesMgr.Inst.RequestServerLogin(23)).Ok);

    void Change(Action<Player> change)
    {
        online.World.Do(online.Player, call => change(call.Player));
        Login();
    }

    /// <summary>Lets time pass while the player is away.</summary>
    void Later(TimeSpan time)
    {
        online.World.MoveTime(time);
        online.Step(5);
        online.Enter(23);
    }

    /// <summary>A new login brings what the pushes did.</summary>
    void SameAtLogin()
    {
        online.Step(400);
        var before = Plain(Service.Data);
        Login();
        Assert.Equal(before, Plain(Service.Data));
    }

    /// <summary>Without what nobody is told of at once: how strong the others have become.</summary>
    static GuildData? Plain(GuildData? data)
    {
        if (data?.Clone() is not { } plain) return null;
        var members = plain.GuildRoleDatas.OrderBy(role => role.BaseData.PlayerUid).ToList();
        foreach (var card in members.Select(role => role.BaseData).Concat(plain.ReviewList)) (card.Power, card.LeaderId, card.HeadBoxId) = ("", 0, 0);
        plain.GuildRoleDatas.Clear();
        plain.GuildRoleDatas.Add(members);
        return plain;
    }

    GuildInfoData Listed(Func<GuildInfoData, bool> which) => online.Until(Service.RequestGuildList()).Reply!.GuildInfoData.First(which);

    [Fact]
    public void SomeGuildsAreOpenSomeChooseAndSomeAreFull()
    {
        var list = online.Until(Service.RequestGuildList()).Reply!.GuildInfoData;
        var most = TableMgr.Tables.TbCommon.Data.GuildMaxPlayerNum;
        var kinds = list.Select(guild => guild.PlayerNum >= most ? 2 : guild.AutoAgreeAdd == 1 ? 0 : 1).ToList();
        Assert.Equal([0, 1, 2], kinds.Distinct());
        Assert.Equal(list.Count, list.Select(guild => guild.Name).Distinct().Count());
        Assert.All(list, guild => Assert.True(guild is { FlagId: > 0, IconId: > 0, AdminName: not "" }));
    }

    ErrorCode Build(int kind) => online.Until(Service.RequestSignIn(kind)).Error;
    ErrorCode Manage(int operation, int uid, GuildMemberType role = GuildMemberType.None) => online.Until(Service.RequestGuildMemberMgr(operation, uid, role)).Error;

    /// <summary>Lets time pass while the player looks on.</summary>
    void Wait(Func<bool> until, double seconds)
    {
        online.FrameTime = 0.5;
        online.Until(until, seconds);
        online.Step(20);
        online.FrameTime = 1.0 / 60;
    }

    [Fact]
    public void APlayerAppliesBuildsIsTrustedFoundsAndDissolves()
    {
        // He applies, and somebody lets him in while he waits.
        for (var tries = 0; Service.Data is null; tries++)
        {
            Assert.True(tries < 20, "nobody wants him");
            var guild = Listed(one => one is { AutoAgreeAdd: 0, PlayerNum: < 25, JoinResult: 0 });
            Assert.True(online.Until(Service.RequestGuildJoin(guild.Id)).Ok);
            Assert.Null(Service.Data);
            Assert.Equal(1, Listed(one => one.Id == guild.Id).JoinResult);
            Wait(() => !Guilds.Find(guild.Id)!.HasApplied(online.Player.Uid), 600);
        }
        Assert.True(RedDotMgr.Inst.IsLogicAlreadyShow(RedDotMgr.Guild, RedDotType.RedDot));
        Wait(() => ChatService.Inst.GetChats(ChatChannel.Guild).Count > 0, 120);
        SameAtLogin();

        // Whoever builds every day is trusted with more within two weeks.
        for (var day = 0; Service.GetSelfRoleData()!.MemberType == GuildMemberType.None; day++)
        {
            Assert.True(day < 14, "nobody trusts him");
            Assert.Equal(ErrorCode.None, Build(GuildService.OpFreeBuild));
            Later(TimeSpan.FromDays(1));
        }
        SameAtLogin();

        // Now he hears who wants to join, and may let him in.
        var stranger = online.World.Population.Of(23).First(who => Guilds.Of(who.Uid) is null);
        Record.Applicants.Add(new GuildApplicant { Uid = stranger.Uid, Time = online.World.Clock.Now + 600 });
        Wait(() => Data.ReviewList.Count == 1, 30);
        SameAtLogin();
        Assert.Equal(ErrorCode.None, Manage(GuildService.OpApprove, stranger.Uid));
        Wait(() => Data.GuildRoleDatas.Any(role => role.BaseData.PlayerUid == stranger.Uid) && Data.ReviewList.Count == 0, 30);
        SameAtLogin();
        Assert.True(online.Until(Service.RequestGuildExit()).Ok);
        SameAtLogin();
        Assert.Null(Service.Data);

        // His own guild: the first applicant comes within ten minutes, a dozen members within a week.
        Assert.True(online.Until(Service.RequestGuildCreate("First", Data0.Flag, Data0.Icon, false)).Ok);
        Wait(() => Data.ReviewList.Count == 1, 600);
        Assert.Equal(ErrorCode.None, Manage(GuildService.OpApprove, 0));
        Wait(() => Data.GuildRoleDatas.Count == 2, 30);
        SameAtLogin();
        for (var hour = 0; hour < 7 * 24 && Data.GuildRoleDatas.Count < 12; hour += 6)
        {
            Later(TimeSpan.FromHours(6));
            Assert.Equal(ErrorCode.None, Manage(GuildService.OpApprove, 0));
            online.Step(20);
        }
        Assert.True(Data.GuildRoleDatas.Count >= 12);

        // He hands over, and goes; the others stay together.
        var heir = Data.GuildRoleDatas[1].BaseData.PlayerUid;
        Assert.Equal(ErrorCode.GuildHuiZhangNotAllowExit, online.Until(Service.RequestGuildExit()).Error);
        Assert.Equal(ErrorCode.None, Manage(GuildService.OpHandOver, heir, GuildMemberType.HuiZhang));
        Wait(() => Data.GuildInfoData.AdminId == $"{heir}", 30);
        SameAtLogin();
        var left = Data.GuildInfoData.Id;
        Assert.True(online.Until(Service.RequestGuildExit()).Ok);
        Assert.Equal(heir, Guilds.Find(left)!.Leader.Uid);

        // A leader alone ends his guild, and its name is free.
        Assert.Equal(ErrorCode.GuildNameExist, online.Until(Service.RequestGuildCreate("fIRST", Data0.Flag, Data0.Icon, true)).Error);
        for (var time = 0; time < 2; time++)
        {
            Assert.True(online.Until(Service.RequestGuildCreate("Second", Data0.Flag, Data0.Icon, true)).Ok);
            Assert.True(online.Until(Service.RequestGuildExit()).Ok);
        }
        SameAtLogin();
        Assert.Null(Service.Data);
    }

    static (int Flag, int Icon) Data0 => (TableMgr.Tables.TbProps.OfType(PropsType.GuildBox)[2].Id, TableMgr.Tables.TbProps.OfType(PropsType.GuildIcon)[3].Id);

    void Join() => Assert.True(online.Until(Service.RequestGuildJoin(Listed(one => one.AutoAgreeAdd == 1 && one.PlayerNum < 30).Id)).Ok);

    [Fact]
    public void ADaysBuildsArePaidOnceWhateverHeDoes()
    {
        Join();
        var (exp, coins, gems) = (Data.GuildInfoData.Exp, online.Items.GetValueOrDefault(Bag.IdOf(PropsType.GuildCoin)), online.Items[Bag.IdOf(PropsType.Gem)]);
        Assert.Equal(ErrorCode.None, Build(GuildService.OpFreeBuild));
        foreach (var price in (int[])[30, 50, 70, 90, 110])
        {
            gems -= price;
            Assert.Equal(ErrorCode.None, Build(GuildService.OpGemBuild));
            Assert.Equal(gems, online.Items[Bag.IdOf(PropsType.Gem)]);
        }
        Assert.Equal((exp + 110, 110), (Data.GuildInfoData.Exp, Service.GetSelfRoleData()!.Contribution));
        Assert.Equal(coins + 120, online.Items[Bag.IdOf(PropsType.GuildCoin)]);
        Assert.True(online.Until(Service.RequestGuildExit()).Ok);
        Join();
        foreach (var kind in (int[])[GuildService.OpFreeBuild, GuildService.OpGemBuild]) Assert.Equal(ErrorCode.GuildFreeBuildNumOver, Build(kind));
        SameAtLogin();
        Assert.Equal((1, 5), (Data.GuildBuildData.FreeBuildCnt, Data.GuildBuildData.GemBuildCnt));
        Later(TimeSpan.FromDays(1));
        Assert.Equal((0, 0), (Data.GuildBuildData.FreeBuildCnt, Data.GuildBuildData.GemBuildCnt));
    }

    [Fact]
    public void AKilledWorldFindsItsGuildsAndTheyLiveOn()
    {
        Join();
        Assert.Equal(ErrorCode.None, Build(GuildService.OpFreeBuild));
        SameAtLogin();
        var before = Plain(Service.Data);
        online.Kill();
        online.Enter(23);
        Assert.Equal(before, Plain(Service.Data));
        Later(TimeSpan.FromDays(30));
        Assert.Equal(before!.GuildInfoData.Id, Data.GuildInfoData.Id);
        Assert.Equal(10, Service.GetSelfRoleData()!.Contribution);
        // Twenty people build about once a day.
        Assert.InRange(Data.GuildInfoData.Exp - before.GuildInfoData.Exp, 3000, 40_000);
        SameAtLogin();
    }

    [Theory]
    [InlineData(0, 1, 0), InlineData(399, 1, 399), InlineData(1079, 2, 679), InlineData(1080, 3, 0), InlineData(int.MaxValue, 10, -1)]
    public void LevelsFollowFromExperience(int exp, int level, int rest)
    {
        GuildService.GetLv(exp, out var at, out var remain);
        Assert.Equal(level, at);
        if (rest >= 0) Assert.Equal(rest, remain);
    }
}
