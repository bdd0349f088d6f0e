namespace Halvost.Game;

public sealed partial class GuildService
{
    /// <summary>What is done with a member or an applicant.</summary>
    public const int OpRole = 1, OpHandOver = 2, OpExpel = 3, OpApprove = 4, OpReject = 5;

    /// <summary>What of the guild is changed.</summary>
    public const int OpName = 1, OpFlag = 2, OpAdmission = 3, OpIcon = 4;

    public const int OpFreeBuild = 1, OpGemBuild = 2;

    public Task<Result<S2CGuildCreate>> RequestGuildCreate(string name, int boxId, int iconId, bool isAutoAdd) => Ask<S2CGuildCreate>(
        new C2SGuildCreate { Name = name, FlagId = boxId, IconId = iconId, AutoAgreeAdd = isAutoAdd ? 1 : 0 }, reply => Take(reply.GuildData));

    public Task<Result<S2CGuildList>> RequestGuildList(bool quiet = false) => Ask<S2CGuildList>(new C2SGuildList(), quiet: quiet);

    /// <summary>Afterwards <see cref="Data"/> tells whether the player is a member or waits.</summary>
    public Task<Result<S2CGuildJoin>> RequestGuildJoin(int id) => Ask<S2CGuildJoin>(new C2SGuildJoin { Id = id }, reply => Take(reply.GuildData));

    public Task<Result<S2CGuildExit>> RequestGuildExit() => Ask<S2CGuildExit>(new C2SGuildExit(), _ => Take(null));

    public Task<Result<S2CGuildData>> RequestGuildData(bool quiet = false) => Ask<S2CGuildData>(new C2SGuildData(), reply => Take(reply.GuildData), quiet: quiet);

    /// <summary>What it has done comes as a push.</summary>
    public Task<Result<S2CGuildMemberMgr>> RequestGuildMemberMgr(int opCode, int uid, GuildMemberType guildMemberType) =>
        Ask<S2CGuildMemberMgr>(new C2SGuildMemberMgr { Opcode = opCode, UId = uid, MemberType = guildMemberType });

    /// <summary>The new value comes as a push.</summary>
    public Task<Result<S2CGuildMgr>> RequestGuildMgr(GuildInfoData data, int opCode) => Ask<S2CGuildMgr>(new C2SGuildMgr { Opcode = opCode, GuildInfoData = data });

    public Task<Result<S2CGuildSignIn>> RequestSignIn(int opCode) => Ask<S2CGuildSignIn>(new C2SGuildSignIn { Opcode = opCode }, reply =>
    {
        // He may have left since he asked.
        if (Data is null) return;
        var level = Level;
        Data.GuildBuildData = reply.GuildBuildData;
        Data.GuildInfoData.Exp = reply.Exp;
        CheckLevel(level);
        if (GetSelfRoleData() is { } own) own.Contribution = reply.Contribution;
        RefRedPoint();
    });
}
