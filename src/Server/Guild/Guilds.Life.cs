namespace Halvost.Server;

// What happens by itself: people build, look for a guild, move on, answer applicants, choose their officers.
public sealed partial class Guilds
{
    const int fullGuilds = 3, hour = 3600, minute = 60;

    /// <summary>From so few on nobody moves on.</summary>
    const int core = 8;

    /// <summary>Days of building after which somebody is trusted with more.</summary>
    const int trusted = 7, trustedWithAll = 21;

    /// <summary>Days of building for which friends wait for a leader who no longer comes.</summary>
    const int awaited = 14;

    long next;
    (long Day, (long Time, Citizen Who)[] Builds) calendar;

    /// <summary>Brings the guilds up to date. It costs next to nothing while nothing is due.</summary>
    internal void Live(long now)
    {
        if (now < Book.Time) Rewind(now);
        else if (Book.LivedUntil > 0) GoOn(now);
        if (now < next) return;
        while (Book.Time < now)
        {
            var (from, day) = (Book.Time, GameCalendar.DayNumber(Book.Time));
            var until = Math.Min(now, GameCalendar.DayStart(from) + GameCalendar.Day);
            foreach (var (time, who) in BuildsOn(day))
            {
                if (time <= from) continue;
                if (time > until) break;
                Happen(time, now);
                Build(who, time);
            }
            Happen(until, now);
        }
        next = BuildsOn(GameCalendar.DayNumber(now)).Select(build => build.Time).FirstOrDefault(time => time > now, GameCalendar.DayStart(now) + GameCalendar.Day);
        foreach (var guild in Book.Guilds) next = Math.Min(next, DueOf(guild));
    }

    /// <summary>Somebody is about to change them: what comes next must be found again.</summary>
    public void Reconsider() => next = 0;

    /// <summary>The clock was set back: what was to come at a certain time would be far away.</summary>
    void Rewind(long now)
    {
        // Who asks in the same second, or after a small correction, may be a little early.
        if (Book.Time - now < minute) return;
        (Book.LivedUntil, Book.LivedFrom) = (Math.Max(Book.LivedUntil, Book.Time), now);
        Book.Time = now;
        next = 0;
        foreach (var guild in Book.Guilds)
        {
            (guild.NextSeeker, guild.NextLeaver, guild.NextCare, guild.NextWord) =
                (Mend(guild.NextSeeker, hour), Mend(guild.NextLeaver, 3 * GameCalendar.Day), Mend(guild.NextCare, GameCalendar.Day), Mend(guild.NextWord, hour));
            guild.FoundedAt = Mend(guild.FoundedAt);
            foreach (var one in guild.Applicants) one.Time = Mend(one.Time);
            foreach (var line in guild.Lines) line.Time = Mend(line.Time);
            foreach (var member in guild.Members) member.SeenAt = Mend(member.SeenAt);
        }

        T Mend<T>(T time, long ahead = 0) where T : struct, IBinaryInteger<T> => StoredTime.Mend(time, now, ahead);
    }

    /// <summary>When the clock was behind for an evening only, the days that it comes back over are lived already.</summary>
    void GoOn(long now)
    {
        var isSettled = Book.Time - Book.LivedFrom > 2 * GameCalendar.Day;
        if (now < Book.LivedUntil && !isSettled) return;
        if (!isSettled)
        {
            Book.Time = Book.LivedUntil;
            next = 0;
            foreach (var guild in Book.Guilds)
                (guild.NextSeeker, guild.NextLeaver, guild.NextCare, guild.NextWord) =
                    (Math.Max(guild.NextSeeker, Book.Time), Math.Max(guild.NextLeaver, Book.Time), Math.Max(guild.NextCare, Book.Time), Math.Max(guild.NextWord, Book.Time));
        }
        Book.LivedUntil = 0;
    }

    /// <summary>Who builds on a day, and when.</summary>
    (long Time, Citizen Who)[] BuildsOn(long day)
    {
        if (calendar.Builds is null || calendar.Day != day)
            calendar = (day, [.. world.Population.Of(server).Select(who => (Time: who.ServesOn(day), who)).Where(build => build.Time is not null)
                .Select(build => (build.Time!.Value, build.who)).OrderBy(build => build.Value)]);
        return calendar.Builds;
    }

    void Build(Citizen who, long time)
    {
        if (Of(who.Uid) is not { } guild) return;
        // Most spend nothing; some give all that may be given.
        var gems = Fate.Of(who.Uid, 0)[Question.Generosity] switch { < 0.7 => 0, < 0.9 => 1 + Fate.Of(who.Uid, time).Pick(Question.Generosity, 2), _ => Common.GuildGemBuildNum };
        Build(guild, guild.MemberOf(who.Uid)!, Common.GuildFreeBuildReward + gems * Common.GuildGemBuildReward, time);
        if (HasPlayers(guild)) FightOn(guild, time);
        if (Fate.Of(who.Uid, time)[Question.Word] < 0.2) Say(guild, who.Uid, GuildWords.Built, time + 20);
    }

    long DueOf(GuildRecord guild)
    {
        var due = Math.Min(Math.Min(guild.NextSeeker, guild.NextLeaver), Math.Min(guild.NextCare, guild.NextWord));
        foreach (var one in guild.Applicants) due = Math.Min(due, AnswerTime(guild, one));
        return due;
    }

    /// <summary>Everything but builds, in its order.</summary>
    void Happen(long until, long now)
    {
        while (Book.Guilds.MinBy(DueOf) is { } guild && DueOf(guild) is var due && due <= until)
        {
            Book.Time = Math.Max(Book.Time, due);
            if (guild.Applicants.FirstOrDefault(one => AnswerTime(guild, one) <= due) is { } applicant) Answer(guild, applicant, due);
            else if (guild.NextSeeker <= due) Seek(guild, due);
            else if (guild.NextLeaver <= due) MoveOn(guild, due);
            else if (guild.NextCare <= due) Care(guild, due);
            else Chat(guild, due, now);
        }
        Book.Time = until;
    }

    // ---- coming and going ----

    /// <summary>How many the guild wants to be. Those of the first names take all that they may.</summary>
    static int Wanted(GuildRecord guild) =>
        guild.FoundedAt > 0 || guild.Id % idsOfServer <= fullGuilds ? Common.GuildMaxPlayerNum : Common.GuildMaxPlayerNum * (40 + Fate.Of(guild.Id, 0).Pick(Question.Wanted, 50)) / 100;

    void Seek(GuildRecord guild, long time)
    {
        var (missing, chance) = (Wanted(guild) - guild.Members.Count - guild.Applicants.Count, Fate.Of(guild.Id, time)[Question.Seeker]);
        guild.Seekers++;
        guild.NextSeeker = time + (long)(guild.FoundedAt == 0
            ? (missing > 2 ? 2 + 4 * chance : 5 + 9 * chance) * hour
            : guild.Seekers switch { 1 => 15 + 25 * chance, 2 => 60 + 120 * chance, < 12 => (5 + 8 * chance) * 60, _ => (12 + 24 * chance) * 60 } * minute);
        if (missing <= 0 || guild.IsFull || Seeker(guild, time) is not { } who) return;
        if (Of(who.Uid) is { } before) Leave(before, who.Uid);
        if (guild.IsOpen) Admit(guild, who.Uid, time);
        else guild.Applicants.Add(new GuildApplicant { Uid = who.Uid, Time = time });
    }

    /// <summary>Somebody without a guild who plays just now; where a server has none left, an ordinary member of another guild.</summary>
    Citizen? Seeker(GuildRecord guild, long time)
    {
        var people = world.Population.Of(server);
        var first = Fate.Of(guild.Id, time).Pick(Question.Who, people.Count);
        Citizen? away = null, other = null;
        for (var i = 0; i < people.Count; i++)
        {
            var who = people[(first + i) % people.Count];
            if (guild.Expelled.Contains(who.Uid) || Book.Guilds.Any(one => one.HasApplied(who.Uid))) continue;
            if (Of(who.Uid) is { } home)
            {
                if (other is null && home != guild && home.FoundedAt == 0 && home.Members.Count > core && !home.MemberOf(who.Uid)!.IsOfficer) other = who;
                continue;
            }
            if (who.PresenceAt(time).IsOnline) return who;
            away ??= who;
        }
        return away ?? (guild.FoundedAt > 0 ? other : null);
    }

    void MoveOn(GuildRecord guild, long time)
    {
        guild.NextLeaver = time + (long)((guild.Members.Count > Wanted(guild) ? 8 + 20 * Fate.Of(guild.Id, time)[Question.Leaver] : 40 + 80 * Fate.Of(guild.Id, time)[Question.Leaver]) * hour);
        var ordinary = guild.Members.Where(member => !member.IsOfficer && !IsReal(member.Uid)).ToList();
        if (guild.Members.Count <= core || ordinary.Count == 0) return;
        // Who is there says goodbye.
        var there = ordinary.FindAll(member => StatusOf(member, time).IsOnline);
        if (there.Count > 0) ordinary = there;
        var who = ordinary[Fate.Of(guild.Id, time).Pick(Question.Who, ordinary.Count)].Uid;
        if (there.Count > 0) Say(guild, who, GuildWords.Bye, time);
        Leave(guild, who);
    }

    // ---- officers ----

    /// <summary>
    /// Leaders answer within minutes, but leave those who have time to a real deputy for some hours. What a real leader has
    /// left for a day his deputies see to. Who waits in vain gives up.
    /// </summary>
    static long AnswerTime(GuildRecord guild, GuildApplicant one)
    {
        if (!IsReal(guild.Leader.Uid))
            return one.Time + (IsReal(one.Uid) || !guild.Members.Any(member => member.IsOfficer && IsReal(member.Uid))
                ? 60 + Fate.Of(one.Uid, one.Time).Pick(Question.Answer, 300) : 4 * hour + Fate.Of(one.Uid, one.Time).Pick(Question.Answer, 8 * hour));
        if (guild.Members.Any(member => member.IsOfficer && !IsReal(member.Uid))) return one.Time + GameCalendar.Day;
        return IsReal(one.Uid) ? long.MaxValue : one.Time + 2 * GameCalendar.Day + Fate.Of(one.Uid, one.Time).Pick(Question.Answer, 86400);
    }

    void Answer(GuildRecord guild, GuildApplicant one, long time)
    {
        guild.Applicants.Remove(one);
        if (guild.Members.FirstOrDefault(member => member.IsOfficer && !IsReal(member.Uid)) is not { } officer) return;
        officer.SeenAt = time;
        if (!guild.IsFull && Fate.Of(one.Uid, one.Time)[Question.Refusal] > 0.15) Admit(guild, one.Uid, time);
    }

    /// <summary>Who never comes again leaves the guild to the friends who go on building. Among simulated people he stays its leader, however long he is away.</summary>
    void AwaitLeader(GuildRecord guild, GuildMember leader, long time)
    {
        var (yesterday, (isOnline, since)) = (GameCalendar.DayNumber(time) - 1, StatusOf(leader, time));
        var heir = guild.Members.Where(member => member != leader && IsReal(member.Uid) && member.LastBuildDay >= yesterday).OrderByDescending(member => member.IsOfficer).ThenByDescending(member => member.Contribution).FirstOrDefault();
        if (isOnline || since > time - GameCalendar.Day) guild.MissedDays = 0;
        else if (heir is not null && ++guild.MissedDays >= awaited) HandOver(guild, heir);
    }

    /// <summary>Once a day a simulated leader looks who deserves more.</summary>
    void Care(GuildRecord guild, long time)
    {
        var leader = guild.Leader;
        guild.NextCare = time + GameCalendar.Day;
        if (IsReal(leader.Uid))
        {
            AwaitLeader(guild, leader, time);
            return;
        }
        // He plays then.
        if (world.Population.Find(leader.Uid)?.ComesOn(GameCalendar.DayNumber(guild.NextCare)) is { } visit && visit > time) guild.NextCare = visit + 120;
        leader.SeenAt = time;

        var deputies = guild.Members.Where(member => member.Role == GuildMemberType.FuHuiZhang).OrderBy(member => member.Contribution).ToList();
        // A leader has enough one day. He leaves the guild to somebody who has earned it, a real player first.
        var heir = deputies.LastOrDefault(member => IsReal(member.Uid) && member.BuildDays >= trustedWithAll);
        if (heir is not null ? Fate.Of(guild.Id, time)[Question.Heir] < 0.2 : Fate.Of(guild.Id, time)[Question.Heir] < 0.01)
        {
            if ((heir ?? deputies.LastOrDefault(member => !IsReal(member.Uid))) is not { } to) return;
            HandOver(guild, to);
            Say(guild, leader.Uid, GuildWords.HandOver, time);
            return;
        }
        var best = guild.Members.Where(member => !member.IsOfficer && member.BuildDays >= trusted).OrderByDescending(member => IsReal(member.Uid)).ThenByDescending(member => member.Contribution).FirstOrDefault();
        if (best is null) return;
        if (deputies.Count >= Common.GuildMaxFuHuiZhangNum)
        {
            if (!IsReal(best.Uid) || deputies.Find(member => !IsReal(member.Uid)) is not { } last) return;
            last.Role = GuildMemberType.None;
        }
        best.Role = GuildMemberType.FuHuiZhang;
        Say(guild, leader.Uid, GuildWords.Appoint, time);
        if (!IsReal(best.Uid)) Say(guild, best.Uid, GuildWords.Thanks, time + 40);
    }
}
