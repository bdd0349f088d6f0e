namespace Halvost.Game;

/// <summary>The player's guild. What others do comes as pushes, and so does the effect of what he does with members and settings.</summary>
[Service(470)]
public sealed partial class GuildService : Service<GuildService>
{
    /// <summary>What a push does with the members or applicants that it brings.</summary>
    const int Changed = 1, HandedOver = 2, Expelled = 3, Admitted = 4, Withdrawn = 5, Applied = 6, Left = 7;

    const int AdmittedText = 5009141, ExpelledText = 5009142, LeaderText = 5009143, ViceText = 5009144, LevelText = 5009145;

    /// <summary>The guild in which the player was when he last looked: somebody may let him into another while he is away.</summary>
    const string KnownKey = "GuildKnown";

    bool isAsking, isNew;

    /// <summary>Null while the player is in no guild.</summary>
    public GuildData? Data { get; private set; }

    static int OwnUid => UserService.Inst.PlayerData.BaseData.PlayerUid;

    public override void Init(S2CServerLogin login)
    {
        (Data, isAsking, isNew) = (login.GuildData, false, (login.GuildData?.GuildInfoData.Id ?? 0) is var id and > 0 && id != LocalDataMgr.Inst.GetInt(KnownKey, 0, isGlobal: false));
        Hear<S2CMsgGuildExpChange>(push => ChangeInfo(info => info.Exp = push.Exp));
        Hear<S2CMsgGuildQuestChange>(_ => { });
        Hear<S2CMsgGuildInfoChange>(push => ChangeInfo(_ => Data!.GuildInfoData = push.GuildInfoData));
        Hear<S2CMsgGuildMemberChange>(OnMembers);
        // Windows of a guild that is no longer his must not stay.
        GuildMemberChangeEvent.SendEventMessage();
        RefreshStats();
        RefRedPoint();
    }

    /// <summary>A day brings new builds and perhaps a new week of the mall. The rest has come by pushes.</summary>
    public override void NewDay(S2CServerLogin today)
    {
        if (Data is null || today.GuildData is not { } now) return;
        (Data.GuildBuildData, Data.GuildShop) = (now.GuildBuildData, now.GuildShop);
        GuildInfoDataChangeEvent.SendEventMessage();
        RefRedPoint();
    }

    public void RefRedPoint() => DataMgr.Inst.RefGuildRedPoint();

    static void RefreshStats() => DataMgr.Inst.RefreshStats(StatsSystem.Guild);

    /// <summary>Another guild, or none: what was said in the old one is no longer the player's business.</summary>
    void Take(GuildData? data)
    {
        if (data?.GuildInfoData.Id != Data?.GuildInfoData.Id)
        {
            // What is heard before he has been told of the guild that has let him in is said there.
            if (Data is not null) ChatService.Inst.Forget(ChatChannel.Guild);
            isNew = data is not null;
        }
        Data = data;
        GuildMemberChangeEvent.SendEventMessage();
        RefreshStats();
        RefRedPoint();
    }

    // ---- pushes ----

    void ChangeInfo(Action<GuildInfoData> change)
    {
        if (Data is null) return;
        var level = Level;
        change(Data.GuildInfoData);
        CheckLevel(level);
        GuildInfoDataChangeEvent.SendEventMessage();
    }

    void CheckLevel(int before)
    {
        if (Level != before) RefreshStats();
        if (Level > before) ShowCommonTipsEvent.SendGoodNews(L10nHelper.Text(LevelText, Level));
    }

    void OnMembers(S2CMsgGuildMemberChange push)
    {
        var roles = push.GuildRoleData;
        var isOwn = roles.Any(role => role.BaseData.PlayerUid == OwnUid);
        if (Data is null)
        {
            if (push.Opcode == Admitted && isOwn) Enter().Forget();
            return;
        }
        if (push.Opcode is Expelled or Left && isOwn)
        {
            if (push.Opcode == Expelled) ShowCommonTipsEvent.SendEventMessage(L10nHelper.Text(ExpelledText, Data.GuildInfoData.Name));
            Take(null);
            return;
        }
        switch (push.Opcode)
        {
            case Changed or HandedOver:
                var before = GetSelfRoleData()?.MemberType;
                FindRoleReplace(roles);
                // Being trusted with more is news wherever he is.
                if (GetSelfRoleData()?.MemberType is { } now && now != before && now != GuildMemberType.None) Rejoice(now == GuildMemberType.HuiZhang ? LeaderText : ViceText);
                break;
            case Expelled or Left: FindRoleRemove(roles); break;
            case Admitted:
                Data.GuildRoleDatas.Add(roles);
                RemoveReviewRole(roles);
                break;
            case Withdrawn: RemoveReviewRole(roles); break;
            case Applied: Data.ReviewList.Add(roles.Select(role => role.BaseData)); break;
        }
        GuildMemberChangeEvent.SendEventMessage();
        RefRedPoint();
    }

    /// <summary>Somebody has let the player in.</summary>
    async Task Enter()
    {
        if (isAsking) return;
        isAsking = true;
        await RequestGuildData(quiet: true);
        isAsking = false;
        if (Data is not null) Rejoice(AdmittedText);
    }

    void Rejoice(int text) => ShowCommonTipsEvent.SendGoodNews(L10nHelper.Text(text, Data!.GuildInfoData.Name));

    void FindRoleReplace(IEnumerable<GuildRoleData> roles)
    {
        foreach (var role in roles)
            if (IndexOf(role) is var i and >= 0) Data!.GuildRoleDatas[i] = role;
    }

    void FindRoleRemove(IEnumerable<GuildRoleData> roles)
    {
        foreach (var role in roles)
            if (IndexOf(role) is var i and >= 0) Data!.GuildRoleDatas.RemoveAt(i);
    }

    int IndexOf(GuildRoleData role)
    {
        var members = Data!.GuildRoleDatas;
        for (var i = 0; i < members.Count; i++)
            if (members[i].BaseData.PlayerUid == role.BaseData.PlayerUid) return i;
        return -1;
    }

    void RemoveReviewRole(IEnumerable<GuildRoleData> roles)
    {
        foreach (var role in roles)
            if (Data!.ReviewList.FirstOrDefault(one => one.PlayerUid == role.BaseData.PlayerUid) is { } applicant) Data.ReviewList.Remove(applicant);
    }

    /// <summary>True once after the player has come into a guild.</summary>
    public bool TakeWelcome()
    {
        var was = isNew;
        isNew = false;
        if (was) LocalDataMgr.Inst.SetInt(KnownKey, Data!.GuildInfoData.Id, isGlobal: false);
        return was;
    }

    // ---- questions ----

    public bool IsAllowFuHuiZhang() => Data!.GuildRoleDatas.Count(role => role.MemberType == GuildMemberType.FuHuiZhang) < TableMgr.Tables.TbCommon.Data.GuildMaxFuHuiZhangNum;

    public GuildRoleData? GetSelfRoleData() => Data?.GuildRoleDatas.FirstOrDefault(role => role.BaseData.PlayerUid == OwnUid);

    /// <param name="expRemain">Experience gathered within the level.</param>
    public static void GetLv(int exp, out int level, out int expRemain) => level = TableMgr.Tables.TbGuildLevel.GetByExp(exp, out expRemain).Level;

    public int Level
    {
        get
        {
            GetLv(Data?.GuildInfoData.Exp ?? 0, out var level, out _);
            return level;
        }
    }
}
