namespace Halvost.Server;

/// <summary>What simulated people say about their day. Who says what and when follows from the clock.</summary>
static class CitizenTalk
{
    // Seconds. One of them speaks in each span, somewhere in its first part.
    const int span = 90, part = 60;

    /// <summary>Seconds for which a stage is news.</summary>
    const int fresh = 1800;

    const int listeners = 40;

    /// <summary>The first text of each kind; the others follow it. A stage, or the name of a thing, belongs into it.</summary>
    internal static readonly (int First, int Count) Passed = (5005101, 8), Lost = (5005121, 6), Found = (5005141, 5);

    static Random Chance(int server, long time) => new((int)((time * 2654435761L + server * 40503L) & int.MaxValue));

    /// <summary>When somebody speaks after one moment and until another.</summary>
    public static IEnumerable<long> Times(int server, long after, long until)
    {
        for (var start = after / span * span; start <= until; start += span)
            if (start + Chance(server, start).Next(part) is var time && time > after && time <= until) yield return time;
    }

    public static ChatInfo Say(World world, int server, long time)
    {
        var (people, random) = (world.Population.Of(server), Chance(server, time + 1));
        var who = people[random.Next(people.Count)];
        if (random.Next(2) == 0)
        {
            // Whoever has just passed a stage is the first to speak.
            for (var i = 0; i < listeners; i++)
                if (people[random.Next(people.Count)] is var other && other.StageAt(time) > other.StageAt(time - fresh))
                    return Line(other, Passed, Name(other.StageAt(time)));
        }
        else if (random.Next(2) == 0 && who.FoundOn(time, random) is { } item) return Line(who, Found, Words.Text(item.Name));
        return Line(who, Lost, Name(who.StageAt(time) + 1));

        // By turns: the same words don't come twice in a row.
        ChatInfo Line(Citizen citizen, (int First, int Count) texts, string word) =>
            new() { MessageId = texts.First + (int)(time / span % texts.Count), Msg = word, Time = (int)time, BaseData = citizen.Card.Clone() };
    }

    internal static string Name(int stage)
    {
        var stages = TableMgr.Tables.TbMainStage;
        var row = stages.GetOrDefault(stage) ?? stages.DataList[^1];
        return string.Create(CultureInfo.InvariantCulture, $"{row.Chapter}-{row.Level}");
    }
}

public sealed partial class Citizen
{
    /// <summary>Something that he has since that day; null when it brought nothing new.</summary>
    internal Cfg.Global.CfgProps? FoundOn(long time, Random random)
    {
        var (before, now) = (StageAt(time - GameCalendar.Day), StageAt(time));
        if (before == now) return null;
        var old = Things(Live(before)).ToHashSet();
        (PropsType, int)[] found = [.. Things(Live(now)).Where(thing => !old.Contains(thing))];
        return found.Length == 0 ? null : found[random.Next(found.Length)] is var (type, index) ? All.TbProps.Get(type, index) : null;
    }

    static IEnumerable<(PropsType Type, int Index)> Things(S2CServerLogin data) =>
    [
        .. data.SkillData.SkillsLevel.Keys.Select(id => (PropsType.Skill, id)),
        .. data.PetData.PetsLevel.Keys.Select(id => (PropsType.Pet, id)),
        .. data.MagicPropsData.WeaponsLevel.Keys.Select(id => (PropsType.Weapon, id)),
        .. data.MagicPropsData.ArmorsLevel.Keys.Select(id => (PropsType.Armor, id)),
        .. data.RoleData.RolesDetail.Keys.Select(id => (PropsType.Leader, id)),
    ];
}
