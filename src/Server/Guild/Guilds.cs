namespace Halvost.Server;

/// <summary>
/// The guilds of one server, of simulated and real people alike. The book is the truth; whoever asks is told from it.
/// What happens by itself follows from the book and the clock, so what was not saved yet happens again in the same way.
/// </summary>
public sealed partial class Guilds
{
    // Each server's own; those of its population come first.
    const int idsOfServer = 10_000, firstFounded = 101;

    readonly World world;
    readonly int server;
    readonly Dictionary<int, GuildRecord> homes = [];

    internal Guilds(World world, int server, GuildBook book)
    {
        (this.world, this.server, Book) = (world, server, book);
        if (book.Guilds.Count == 0 && book.Time == 0) Begin();
        foreach (var guild in book.Guilds)
            foreach (var member in guild.Members) homes[member.Uid] = guild;
    }

    public GuildBook Book { get; }

    static CfgCommon Common => TableMgr.Tables.TbCommon.Data;
    static bool IsReal(int uid) => uid > Population.LastUid;
    internal static bool HasPlayers(GuildRecord guild) => guild.Members.Any(member => IsReal(member.Uid));

    public IEnumerable<GuildRecord> All => Book.Guilds;
    public GuildRecord? Of(int uid) => homes.GetValueOrDefault(uid);
    public GuildRecord? Find(int id) => Book.Guilds.FirstOrDefault(guild => guild.Id == id);

    /// <param name="by">May write its own name in another way.</param>
    public bool IsNameTaken(string name, GuildRecord? by = null) => Book.Guilds.Any(guild => guild != by && guild.Name.Equals(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>The guilds as the population has begun them on the server's first day.</summary>
    void Begin()
    {
        var now = world.Clock.Now;
        Book.Time = GameCalendar.DayStart(now) - (world.OpenDays(server) - 1) * GameCalendar.Day;
        for (var number = 1; number <= Citizen.Guilds; number++)
        {
            var id = server * idsOfServer + number;
            Book.Guilds.Add(new GuildRecord
            {
                Id = id, Name = NameOf(number), FlagId = Pick(PropsType.GuildBox, id), IconId = Pick(PropsType.GuildIcon, id), IsOpen = number % 3 != 0,
                NextSeeker = Book.Time + 3600 * number, NextLeaver = Book.Time + 7200 * number, NextCare = Book.Time + GameCalendar.Day, NextWord = Book.Time,
            });
        }
        var (people, free) = (world.Population.Of(server), new Queue<Citizen>());
        foreach (var citizen in people)
        {
            if (citizen.GuildId > 0 && Book.Guilds[citizen.GuildId - 1] is var guild && guild.Members.Count < Common.GuildMaxPlayerNum) guild.Members.Add(new GuildMember { Uid = citizen.Uid });
            else free.Enqueue(citizen);
        }
        // The best known have no place left.
        foreach (var guild in Book.Guilds.Take(fullGuilds))
            while (guild.Members.Count < Common.GuildMaxPlayerNum && free.TryDequeue(out var citizen)) guild.Members.Add(new GuildMember { Uid = citizen.Uid });
        foreach (var guild in Book.Guilds)
            for (var i = 0; i < guild.Members.Count && i <= Common.GuildMaxFuHuiZhangNum; i++)
                guild.Members[i].Role = i == 0 ? GuildMemberType.HuiZhang : GuildMemberType.FuHuiZhang;
        for (var i = Book.Guilds.Count - 1; i >= 0; i--)
            if (Book.Guilds[i].Members.Count == 0) Book.Guilds.RemoveAt(i);
    }

    static int Pick(PropsType type, int id) => TableMgr.Tables.TbProps.OfType(type) is { Count: > 0 } rows ? rows[Fate.Of(id, (int)type).Pick(Question.Emblem, rows.Count)].Id : 0;

    /// <summary>A name is written in one language, as its founder typed it.</summary>
    string NameOf(int number)
    {
        var row = TableMgr.Tables.TbLocalization.GetOrDefault(GuildWords.Name + (number * 7 + server * 5) % GuildWords.Names);
        var name = row is null ? null : Fate.Of(server, number).Pick(Question.Language, 10) switch { < 5 => row.English, < 8 => row.Chinese, _ => row.Korean };
        return NickName.Check(name ?? "") ?? $"Guild {number}";
    }

    // ---- who belongs to whom ----

    public GuildRecord Found(int uid, string name, int flag, int icon, bool isOpen)
    {
        var now = world.Clock.Now;
        var guild = new GuildRecord
        {
            Id = server * idsOfServer + firstFounded + Book.Founded++, Name = name, FlagId = flag, IconId = icon, IsOpen = isOpen, FoundedAt = now,
            NextSeeker = now + 240 + Fate.Of(uid, now).Pick(Question.Seeker, 300), NextLeaver = now + 10 * GameCalendar.Day, NextCare = now + GameCalendar.Day, NextWord = now + 1800,
        };
        Book.Guilds.Add(guild);
        Admit(guild, uid, now);
        guild.Members[0].Role = GuildMemberType.HuiZhang;
        guild.Lines.Clear();
        return guild;
    }

    /// <summary>Makes somebody a member. Whatever else he has applied for is forgotten.</summary>
    public void Admit(GuildRecord guild, int uid, long time)
    {
        foreach (var other in Book.Guilds) Withdraw(other, uid);
        guild.Expelled.Remove(uid);
        // Nobody brings along what he has done elsewhere.
        if (IsReal(uid) || HasPlayers(guild)) FightOn(guild, time);
        guild.Members.Add(new GuildMember { Uid = uid, SeenAt = time });
        homes[uid] = guild;
        Greet(guild, uid, time);
    }

    /// <summary>Nobody is left without a guild by this but the one who goes: the last one takes the guild with him.</summary>
    public void Leave(GuildRecord guild, int uid)
    {
        guild.Members.Remove(guild.MemberOf(uid)!);
        homes.Remove(uid);
        if (guild.Members.Count == 0) Book.Guilds.Remove(guild);
    }

    public void Expel(GuildRecord guild, int uid)
    {
        Leave(guild, uid);
        guild.Expelled.Add(uid);
    }

    public static void Withdraw(GuildRecord guild, int uid)
    {
        for (var i = guild.Applicants.Count - 1; i >= 0; i--)
            if (guild.Applicants[i].Uid == uid) guild.Applicants.RemoveAt(i);
    }

    public static void HandOver(GuildRecord guild, GuildMember to)
    {
        // Who has had enough must not be given it back the next day.
        (guild.Leader.BuildDays, guild.Leader.Role, guild.MissedDays) = (0, GuildMemberType.None, 0);
        to.Role = GuildMemberType.HuiZhang;
    }

    /// <summary>Adds to the guild's experience and to the member's contribution.</summary>
    public void Build(GuildRecord guild, GuildMember member, int worth, long time)
    {
        var (before, day) = (LevelOf(guild), (int)GameCalendar.DayNumber(time));
        guild.Exp += worth;
        member.Contribution += worth;
        member.SeenAt = time;
        if (member.LastBuildDay != day) member.BuildDays++;
        member.LastBuildDay = day;
        if (LevelOf(guild) is var level && level > before) Cheer(guild, level, time);
    }

    public static int LevelOf(GuildRecord guild) => TableMgr.Tables.TbGuildLevel.GetByExp(guild.Exp, out _).Level;
}

public sealed partial class GuildRecord
{
    public GuildMember Leader => Members.First(member => member.Role == GuildMemberType.HuiZhang);
    public GuildMember? MemberOf(int uid) => Members.FirstOrDefault(member => member.Uid == uid);
    public bool HasApplied(int uid) => Applicants.Any(one => one.Uid == uid);
    public int Vices => Members.Count(member => member.Role == GuildMemberType.FuHuiZhang);
    public bool IsFull => Members.Count >= TableMgr.Tables.TbCommon.Data.GuildMaxPlayerNum;
}

public sealed partial class GuildMember
{
    public GuildMemberType Role { get => (GuildMemberType)Type; set => Type = (int)value; }

    /// <summary>He may answer those who want to join.</summary>
    public bool IsOfficer => Role != GuildMemberType.None;
}
