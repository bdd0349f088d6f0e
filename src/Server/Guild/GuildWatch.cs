namespace Halvost.Server;

/// <summary>
/// What one game knows of its guild. Whatever has changed since, and whoever has done it, is found by comparing: so a new
/// login never brings another guild than the pushes did.
/// </summary>
sealed class GuildWatch
{
    GuildInfoData? info;
    readonly Dictionary<int, GuildRoleData> members = [];
    readonly List<int> applicants = [];
    (long Time, GuildLine? Line) heard;

    /// <summary>The game has just been told everything.</summary>
    public void Know(Guilds guilds, Player player)
    {
        var guild = guilds.Of(player.Uid);
        info = guild is null ? null : guilds.Info(guild);
        members.Clear();
        applicants.Clear();
        if (guild is null) return;
        foreach (var member in guild.Members) members[member.Uid] = guilds.Role(member, player.Now, card: false);
        applicants.AddRange(Guilds.ReviewedBy(guild, player.Uid));
    }

    /// <summary>Says what the game does not know yet.</summary>
    public void Tell(Guilds guilds, Player player)
    {
        var guild = guilds.Of(player.Uid);
        if (info is not null && guild?.Id != info.Id) SayGone(guilds, player);
        if (info is null && guild is not null)
        {
            // Seeing himself he asks for the rest.
            Change(player, 4, [guilds.Role(guild.MemberOf(player.Uid)!, player.Now)]);
            Know(guilds, player);
        }
        else if (guild is not null)
        {
            SayInfo(guilds, guild, player);
            SayMembers(guilds, guild, player);
        }
        SayLines(guilds, guild, player);
    }

    void SayGone(Guilds guilds, Player player)
    {
        var isExpelled = guilds.Find(info!.Id)?.Expelled.Contains(player.Uid) ?? false;
        Change(player, isExpelled ? 3 : 7, [new() { BaseData = player.Data.PlayerData.BaseData.Clone() }]);
        info = null;
    }

    void SayInfo(Guilds guilds, GuildRecord guild, Player player)
    {
        var (now, before) = (guilds.Info(guild), info!);
        if (now.Equals(before)) return;
        before.Exp = now.Exp;
        if (now.Equals(before)) World.Push(player, new S2CMsgGuildExpChange { Exp = now.Exp });
        else World.Push(player, new S2CMsgGuildInfoChange { GuildInfoData = now });
        info = now;
    }

    void SayMembers(Guilds guilds, GuildRecord guild, Player player)
    {
        var now = guild.Members.ToDictionary(member => member.Uid, member => guilds.Role(member, player.Now, card: false));
        var (gone, come) = (members.Keys.Where(uid => !now.ContainsKey(uid)).ToList(), now.Keys.Where(uid => !members.ContainsKey(uid)).ToList());
        var changed = now.Where(one => members.TryGetValue(one.Key, out var before) && !one.Value.Equals(before)).Select(one => one.Key).ToList();
        var isHandedOver = changed.Exists(uid => now[uid].MemberType == GuildMemberType.HuiZhang && members[uid].MemberType != GuildMemberType.HuiZhang);
        var review = Guilds.ReviewedBy(guild, player.Uid).ToList();

        Members(3, gone.Where(guild.Expelled.Contains));
        Members(7, gone.Where(uid => !guild.Expelled.Contains(uid)));
        Members(4, come);
        Members(2, isHandedOver ? changed.Where(IsLeaderOrWas) : []);
        Members(1, isHandedOver ? changed.Where(uid => !IsLeaderOrWas(uid)) : changed);
        // Who was admitted is out of the list by that.
        Change(player, 5, applicants.Except(review).Except(come).Select(guilds.Applicant));
        Change(player, 6, review.Except(applicants).Select(guilds.Applicant));

        members.Clear();
        foreach (var (uid, role) in now) members[uid] = role;
        applicants.Clear();
        applicants.AddRange(review);

        bool IsLeaderOrWas(int uid) => now[uid].MemberType == GuildMemberType.HuiZhang || members[uid].MemberType == GuildMemberType.HuiZhang;
        void Members(int opcode, IEnumerable<int> uids) =>
            Change(player, opcode, uids.Select(uid => guild.MemberOf(uid) is { } member ? guilds.Role(member, player.Now) : new() { BaseData = new() { PlayerUid = uid } }));
    }

    static void Change(Player player, int opcode, IEnumerable<GuildRoleData> roles)
    {
        var push = new S2CMsgGuildMemberChange { Opcode = opcode, GuildRoleData = { roles } };
        if (push.GuildRoleData.Count > 0) World.Push(player, push);
    }

    void SayLines(Guilds guilds, GuildRecord? guild, Player player)
    {
        if (guild is null)
        {
            heard = default;
            return;
        }
        // A second may bring another line after those that were told in it, or after a look that found none.
        var (now, known) = (player.Now, heard.Line is { } last ? guild.Lines.ToList().LastIndexOf(last) : -1);
        var after = Math.Max(known < 0 ? heard.Time : 0, now - TableMgr.Tables.TbCommon.Data.ChatSaveTime);
        var lines = guild.Lines.Skip(known + 1).Where(line => line.Time > after && line.Time <= now).ToList();
        heard = lines.Count > 0 ? (now, lines[^1]) : known >= 0 ? (now, heard.Line) : (now - 1, null);
        if (lines.Count > 0) World.Push(player, new S2CMsgChat { ChatInfos = { lines.Select(guilds.Spoken) } });
    }
}
