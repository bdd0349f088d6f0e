namespace Halvost.Server;

/// <summary>What leaders do with members, and all officers with applicants.</summary>
sealed class ManageMember : Handler<C2SGuildMemberMgr, S2CGuildMemberMgr>
{
    const int role = 1, handOver = 2, expel = 3, approve = 4, reject = 5;

    protected override S2CGuildMemberMgr Answer(Call call, C2SGuildMemberMgr request)
    {
        var guilds = call.Guilds();
        var (guild, own) = GuildChecks.Own(call.Player, guilds);
        if (request.Opcode is approve or reject)
        {
            Call.Require(own.IsOfficer, reason: "only officers answer applicants");
            if (request is { Opcode: approve, UId: 0 }) ApproveAll(guilds, guild, call.Now);
            else Review(guilds, guild, request, call.Now);
            return new();
        }
        Call.Require(own.Role == GuildMemberType.HuiZhang, reason: "only the leader does that");
        var member = guild.MemberOf(request.UId) ?? throw new Refusal(ErrorCode.Error, $"{request.UId} is no member");
        Call.Require(member != own, reason: "he can't do that to himself");
        switch (request.Opcode)
        {
            case role:
                Call.Require(request.MemberType is GuildMemberType.None or GuildMemberType.FuHuiZhang, reason: "a guild has one leader");
                Call.Require(request.MemberType != GuildMemberType.FuHuiZhang || member.IsOfficer || guild.Vices < TableMgr.Tables.TbCommon.Data.GuildMaxFuHuiZhangNum, reason: "enough vice leaders");
                member.Role = request.MemberType;
                break;
            case handOver: Guilds.HandOver(guild, member); break;
            case expel: guilds.Expel(guild, member.Uid); break;
            default: throw new Refusal(ErrorCode.Error, $"nobody knows {request.Opcode}");
        }
        return new();
    }

    static void Review(Guilds guilds, GuildRecord guild, C2SGuildMemberMgr request, long now)
    {
        Call.Require(guild.HasApplied(request.UId), ErrorCode.GuildMemberAlreadyInGuild, "he no longer waits");
        if (request.Opcode == reject)
        {
            Guilds.Withdraw(guild, request.UId);
            return;
        }
        Call.Require(!guild.IsFull, ErrorCode.GuildPlayerCountLimit);
        guilds.Admit(guild, request.UId, now);
    }

    /// <summary>As many as there is room for, who came first.</summary>
    static void ApproveAll(Guilds guilds, GuildRecord guild, long now)
    {
        Call.Require(guild.Applicants.Count == 0 || !guild.IsFull, ErrorCode.GuildPlayerCountLimit);
        while (guild.Applicants.Count > 0 && !guild.IsFull) guilds.Admit(guild, guild.Applicants[0].Uid, now);
    }
}

/// <summary>Of what the game sends only the field counts that the request is about.</summary>
sealed class ManageGuild : Handler<C2SGuildMgr, S2CGuildMgr>
{
    const int rename = 1, flag = 2, admission = 3, icon = 4;

    protected override S2CGuildMgr Answer(Call call, C2SGuildMgr request)
    {
        var (guilds, now) = (call.Guilds(), request.GuildInfoData ?? new());
        var (guild, own) = GuildChecks.Own(call.Player, guilds);
        var paid = new Receipt();
        Call.Require(request.Opcode == admission ? own.IsOfficer : own.Role == GuildMemberType.HuiZhang, reason: "he has no right to do that");
        switch (request.Opcode)
        {
            case rename:
                var name = GuildChecks.Name(guilds, now.Name, guild);
                // Nobody pays for nothing.
                Call.Require(name != guild.Name, ErrorCode.GuildNameExist);
                guild.Name = name;
                paid = call.Player.Bag.Pay(TableMgr.Tables.TbCommon.Data.GuildReNameCost);
                break;
            case flag:
                GuildChecks.IsKind(now.FlagId, PropsType.GuildBox);
                guild.FlagId = now.FlagId;
                break;
            case admission: guild.IsOpen = now.AutoAgreeAdd == 1; break;
            case icon:
                GuildChecks.IsKind(now.IconId, PropsType.GuildIcon);
                guild.IconId = now.IconId;
                break;
            default: throw new Refusal(ErrorCode.Error, $"nobody knows {request.Opcode}");
        }
        return new() { CostDatas = { paid.Costs } };
    }
}

sealed class BuildGuild : Handler<C2SGuildSignIn, S2CGuildSignIn>
{
    const int free = 1, gems = 2;

    protected override S2CGuildSignIn Answer(Call call, C2SGuildSignIn request)
    {
        var (player, guilds, common) = (call.Player, call.Guilds(), TableMgr.Tables.TbCommon.Data);
        var (guild, member) = GuildChecks.Own(player, guilds);
        var (bag, receipt) = (player.Bag, new Receipt());
        switch (request.Opcode)
        {
            case free:
                Call.Require(player.Own.GuildFreeBuilds < common.GuildFreeBuildNum, ErrorCode.GuildFreeBuildNumOver);
                player.Own.GuildFreeBuilds++;
                receipt.Add(bag.Add([common.GuildFreeBuildRewardProp]));
                guilds.Build(guild, member, common.GuildFreeBuildReward, call.Now);
                break;
            case gems:
                Call.Require(player.Own.GuildGemBuilds < common.GuildGemBuildNum, ErrorCode.GuildFreeBuildNumOver);
                receipt.Add(bag.Pay(common.GuildGemBuildCost.Id, Rules.GuildBuilds.GemPrice(common, player.Own.GuildGemBuilds)));
                player.Own.GuildGemBuilds++;
                receipt.Add(bag.Add([common.GuildGemBuildRewardProp]));
                guilds.Build(guild, member, common.GuildGemBuildReward, call.Now);
                break;
            default: throw new Refusal(ErrorCode.Error, $"nobody knows {request.Opcode}");
        }
        return new() { DropDatas = { receipt.Gains }, CostDatas = { receipt.Costs }, GuildBuildData = Guilds.BuildsOf(player), Exp = guild.Exp, Contribution = member.Contribution };
    }

    // Others, and he himself, may have built meanwhile.
    protected override S2CGuildSignIn Repeated(Player player, S2CGuildSignIn reply)
    {
        reply.GuildBuildData = Guilds.BuildsOf(player);
        if (player.World.Guilds(player.ServerId).Of(player.Uid) is not { } guild) return reply;
        (reply.Exp, reply.Contribution) = (guild.Exp, guild.MemberOf(player.Uid)!.Contribution);
        return reply;
    }
}
