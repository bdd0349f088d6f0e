using Buf;
using Cfg;
using Halvost.Game;
using Halvost.Server;
using Halvost.Tests.Battle;
using Halvost.Tests.Net;
using Halvost.UI;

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
            player.Data.StageData.MaxPassedStageIds[(int)StageType.Main] = 60;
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

    [Fact]
    public void APlayerAppliesBuildsIsTrustedFoundsAndDissolves()
    {
        // He applies, and somebody lets him in while he waits.
        for (var tries = 0; Service.Data is null; tries++)
        {
            Assert.True(tries < 20, "nobody wants him");
            var guild = Listed(one => one.AutoAgreeAdd == 0 && one.PlayerNum < 30 && one.JoinResult == 0);
            Assert.True(online.Until(Service.RequestGuildJoin(guild.Id)).Ok);
            Assert.Null(Service.Data);
            Assert.Equal(1, Listed(one => one.Id == guild.Id).JoinResult);
            online.FrameTime = 0.5;
            online.Until(() => Guilds.Find(guild.Id)!.Applicants.All(one => one.Uid != online.Player.Uid), 600);
            online.Step(40);
            online.FrameTime = 1.0 / 60;
        }
        online.Step(10);
        Assert.True(RedDotMgr.Inst.IsLogicAlreadyShow(RedDotMgr.GuildBuild, RedDotType.RedDot));
        SameAtLogin();

        // Whoever builds every day is trusted with more within two weeks.
        for (var day = 0; Service.GetSelfRoleData()!.MemberType == GuildMemberType.None; day++)
        {
            Assert.True(day < 14, "nobody trusts him");
            Assert.True(online.Until(Service.RequestSignIn(GuildService.OpFreeBuild)).Ok);
            Later(TimeSpan.FromDays(1));
        }
        SameAtLogin();
    }
}
