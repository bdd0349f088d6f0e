using System.Text;

namespace Halvost.Tests.Activities;

/// <summary>The tables of docs/economy.md: means of several players.</summary>
static class PlayedMonths
{
    static readonly (string Name, PropsType[] Items)[] goods =
    [
        ("hours of idle gold", [PropsType.Gold]), ("gems", [PropsType.Gem]), ("tickets of each kind", [PropsType.MagicGearTicket, PropsType.SkillTicket, PropsType.PetTicket]),
        ("keys of each kind", [PropsType.GemKey, PropsType.GoldKey, PropsType.RelicKey, PropsType.TraitKey]), ("crystals", [PropsType.Crystal]), ("Star Tears", [PropsType.Teardrop]),
        ("relic coins", [PropsType.RelicCoin]), ("pickaxes", [PropsType.Pickaxe]), ("ore", [PropsType.OreCube]), ("research tickets", [PropsType.ResearchScroll]),
        ("scrolls of each kind", [PropsType.WeaponEnhanceScroll, PropsType.ShieldEnhanceScroll, PropsType.NecklaceEnhanceScroll, PropsType.RingEnhanceScroll]),
        ("seeds", [PropsType.Seed]), ("dewbells", [PropsType.FlowerUncommon]), ("duskflames", [PropsType.FlowerEpic]), ("arena coins", [PropsType.ArenaCoin]), ("guild coins", [PropsType.GuildCoin]),
    ];

    static readonly Source[][] sources =
    [
        [Source.Skills, Source.MagicGear, Source.Pets], [Source.Collection, Source.Enhancement], [Source.Heroes, Source.Mastery], [Source.Relics, Source.Research], [Source.Blessings, Source.Traits, Source.Guild],
    ];

    /// <summary>What is there to be spent as it comes.</summary>
    public static IEnumerable<PropsType> Spent => goods.SelectMany(row => row.Items);

    /// <summary>Null for what is not spent.</summary>
    public static string? NameOf(PropsType item) => goods.FirstOrDefault(row => row.Items.Contains(item)).Name?.Replace(" of each kind", "", StringComparison.Ordinal);

    public static string NameOf(StageType fight) => TableMgr.Tables.TbDungeonEnter.DataList.Find(door => door.Type == fight) is { } door
        ? TableMgr.Tables.TbLocalization.Get(TableMgr.Tables.TbSystemUnLock.GetByType(door.UnLockType)!.SystemName).English : "bosses";

    public static string Tell(IReadOnlyList<PlayedMonth> all)
    {
        var (text, free) = (new StringBuilder(), all.Where(month => !month.Pays && !month.GoesOn).ToList());
        if (free.Count > 0)
        {
            TellDays(text, free);
            text.AppendLine();
            TellGoods(text, free);
            text.AppendLine();
            TellChoices(text, free);
            text.AppendLine();
        }
        foreach (var month in all.Where(month => month.Pays)) text.AppendLine(CultureInfo.InvariantCulture, $"With pass and week card he has passed stage {month.Evenings[^1].Stage} after the month.");
        foreach (var evening in all.Where(month => month.GoesOn).Select(month => month.Evenings[^1]))
            text.AppendLine(CultureInfo.InvariantCulture, $"After two months he has passed stage {evening.Stage}, and stands in place {evening.Places[0]} in Dreamland and {evening.Places[1]} at the dragon.");
        return text.ToString();
    }

    /// <summary>Each beside the best of its kind.</summary>
    static void TellChoices(StringBuilder text, List<PlayedMonth> free)
    {
        foreach (var kind in free.SelectMany(month => month.Choices).GroupBy(choice => choice.Key).Select(one => (Name: one.Key.Split(": "), Strength: one.Average(choice => choice.Value))).GroupBy(one => one.Name.Length > 1 ? one.Name[0] : "Pets"))
            text.AppendLine(CultureInfo.InvariantCulture, $"{kind.Key}: {string.Join(", ", kind.OrderByDescending(one => one.Strength).Select(one => $"{one.Name[^1]} {Whole(100 * one.Strength / kind.Max(other => other.Strength))}"))}");
    }

    static void TellDays(StringBuilder text, List<PlayedMonth> free)
    {
        Row("End of day", day => $"{day}");
        text.AppendLine("|---|" + string.Concat(PlayedMonth.Trials.Select(_ => "---|")));
        Row("Stage passed", day => Whole(Mean(day, e => e.Stage)));
        Row("Power, in millions", day => Short(Mean(day, e => e.Power / 1e6)));
        var doors = TableMgr.Tables.TbDungeonEnter.DataList.Where(door => door.Type != StageType.Trait).ToList();
        Row("Level in " + string.Join(", ", doors.Select(door => NameOf(door.Type))),
            day => string.Join(", ", doors.Select(door => Whole(Mean(day, e => e.Dungeons[door.Type])))));
        Row("Rank in the Arena", day => Whole(Mean(day, e => e.ArenaRank)));
        Row("Rank in Dreamland, at the dragon, in contests", day => string.Join(", ", Enumerable.Range(0, 3).Select(place => Whole(Reached(day, e => e.Places[place])))));
        Row("Visits since the day before that pass a stage, in %", day => Whole(100 - 100 * Since(day, e => e.VisitsInVain) / (FreePlayer.Visits * (day - Before(day)))));
        Row("Bosses lost by death, by time", day => $"{Whole(Since(day, e => e.LostByDeath))}, {Whole(Since(day, e => e.LostByTime))}");
        Row("Goals reached in contests", day => Whole(Since(day, e => e.Goals)));
        Row("**Strength lost without**, in %", _ => "");
        foreach (var row in sources)
            Row(string.Join(" / ", row.Select((source, i) => source == Source.MagicGear ? "magic gear" : i == 0 ? $"{source}" : $"{source}".ToLowerInvariant())),
                day => string.Join(" / ", row.Select(source => Whole(100 * Mean(day, e => e.Losses[source])))));

        int Before(int day) => PlayedMonth.Trials.LastOrDefault(trial => trial < day);
        double Since(int day, Func<Evening, double> value) => Mean(day, value) - (Before(day) is > 0 and var before ? Mean(before, value) : 0);
        double Mean(int day, Func<Evening, double> value) => free.Average(month => value(month.Evenings[day - 1]));
        double Reached(int day, Func<Evening, int> rank) => free.Select(month => rank(month.Evenings[day - 1])).Where(rank => rank > 0).DefaultIfEmpty().Average();
        void Row(string name, Func<int, string> value) => text.AppendLine($"| {name} |" + string.Concat(PlayedMonth.Trials.Select(day => value(day) is { Length: > 0 } cell ? $" {cell} |" : " |")));
    }

    static void TellGoods(StringBuilder text, List<PlayedMonth> free)
    {
        const int told = 2;
        int[] weeks = [1, 2, 3, 4];
        text.AppendLine(CultureInfo.InvariantCulture, $"| A day of week | {string.Join(" | ", weeks)} | days unused | in week {told} from | for |");
        text.AppendLine("|---|---|---|---|---|---|---|---|");
        foreach (var (name, items) in goods)
        {
            var cells = weeks.Select(week => Short(free.Average(month => month.Week(week).Average(day => items.Average(day.CameOf)))));
            var unused = weeks.Max(week => items.Max(item => free.Average(month => month.DaysLeft(item, week))));
            text.AppendLine($"| {name} | {string.Join(" | ", cells)} | {Whole(unused)} | {Parts(day => day.Came)} | {Parts(day => day.Went)} |");

            string Parts(Func<Evening, Dictionary<PropsType, Dictionary<string, double>>> flows)
            {
                var parts = free.SelectMany(month => month.Week(told)).SelectMany(day => items.Select(item => flows(day).GetValueOrDefault(item))).OfType<Dictionary<string, double>>().SelectMany(parts => parts)
                    .GroupBy(part => part.Key).Select(part => (Why: part.Key, Sum: part.Sum(one => one.Value) / (7 * free.Count * items.Length))).OrderByDescending(part => part.Sum).ToList();
                // The smallest are left out.
                var least = parts.Sum(part => part.Sum) / 20;
                return string.Join(", ", parts.Where(part => part.Sum > least).Select(part => $"{part.Why} {Short(part.Sum)}"));
            }
        }
    }

    static string Whole(double value) => value < 0.5 ? "–" : value.ToString("0", CultureInfo.InvariantCulture);

    /// <summary>To two figures.</summary>
    static string Short(double value)
    {
        if (value < 0.05) return "–";
        var unit = Math.Pow(10, Math.Floor(Math.Log10(value)) - 1);
        return (Math.Round(value / unit) * unit).ToString(value < 9.95 ? "0.#" : "#,0", CultureInfo.InvariantCulture);
    }
}
