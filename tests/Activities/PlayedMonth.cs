namespace Halvost.Tests.Activities;

/// <summary>How far a player is at a day's end, and what the day has brought him. Gold is counted in hours of idling.</summary>
sealed class Evening
{
    public int Stage { get; set; }
    public double Power { get; set; }
    public int ArenaRank { get; set; }

    /// <summary>In Dreamland, at the dragon, and in the contest that runs; 0 where he hasn't been.</summary>
    public int[] Places { get; set; } = [];
    public Dictionary<StageType, int> Dungeons { get; set; } = [];

    /// <summary>Since he began.</summary>
    public int VisitsInVain { get; set; }

    /// <summary>Of contests, since he began.</summary>
    public int Goals { get; set; }

    /// <summary>Bosses that killed him since he began, and those who outlasted the clock.</summary>
    public int LostByDeath { get; set; }
    public int LostByTime { get; set; }

    /// <summary>By item, then by what brought it.</summary>
    public Dictionary<PropsType, Dictionary<string, double>> Came { get; set; } = [];

    /// <summary>By item, then by what it went for.</summary>
    public Dictionary<PropsType, Dictionary<string, double>> Went { get; set; } = [];
    public Dictionary<PropsType, double> Left { get; set; } = [];

    /// <summary>The share of his strength that is gone without each source.</summary>
    public Dictionary<Source, double> Losses { get; set; } = [];

    public double CameOf(PropsType item) => Came.GetValueOrDefault(item)?.Values.Sum() ?? 0;
}

/// <summary>What a month was for one player.</summary>
sealed class PlayedMonth
{
    public const int Days = 30;

    /// <summary>On which he shows what makes him strong.</summary>
    public static readonly int[] Trials = [1, 3, 7, 14, Days];

    public bool Pays { get; set; }

    /// <summary>He played on; the tables are about one month.</summary>
    public bool GoesOn => Evenings.Count > Days;

    /// <summary>His strength at the end, by what he might take with him.</summary>
    public Dictionary<string, double> Choices { get; set; } = [];
    public List<Evening> Evenings { get; set; } = [];

    /// <summary>The last days of a week; the fourth lasts until the month's end.</summary>
    public IEnumerable<Evening> Week(int week) => Evenings.Take(week == 4 ? Days : 7 * week).TakeLast(7);

    /// <summary>For how many such days the rest at its end would do.</summary>
    public double DaysLeft(PropsType item, int week) => Week(week).Average(day => day.CameOf(item)) is > 0 and var came ? Week(week).Last().Left.GetValueOrDefault(item) / came : 0;
}

/// <summary>Finds out what each thing comes from and goes for: what has changed belongs to whatever is done next.</summary>
sealed class Ledger
{
    /// <summary>What is neither claimed nor asked for.</summary>
    public const string Fights = "fights";

    readonly List<(PropsType Item, double Change)> open = [];

    public Evening Today { get; private set; } = new();

    public void Note(CfgProps item, BigInteger change)
    {
        // Copies of what is summoned are no currencies.
        if (item.Type is not (PropsType.Skill or PropsType.Pet or PropsType.Weapon or PropsType.Armor or PropsType.Relic or PropsType.Leader)) open.Add((item.Type, (double)change));
    }

    public void Close(string what)
    {
        if (open.Count == 0) return;
        // The battle brings gold meanwhile; what tools dig out is luck.
        var bought = open.Where(one => one is { Change: > 0, Item: not PropsType.Gold }).Select(one => PlayedMonths.NameOf(one.Item)).OfType<string>().FirstOrDefault() ?? (what == Fights ? "the board" : what);
        foreach (var (item, change) in open)
        {
            var (flows, why) = change > 0 ? (Today.Came, what) : (Today.Went, item is PropsType.Pickaxe or PropsType.Drill or PropsType.Bomb ? what : bought);
            if (!flows.TryGetValue(item, out var parts)) flows[item] = parts = [];
            parts[why] = parts.GetValueOrDefault(why) + Math.Abs(change);
        }
        open.Clear();
    }

    public Evening EndDay()
    {
        Close(Fights);
        var (day, hour) = (Today, (double)IdleIncome.HourGold(StageService.Inst.StageData));
        foreach (var parts in new[] { day.Came, day.Went }.Select(flows => flows.GetValueOrDefault(PropsType.Gold)).OfType<Dictionary<string, double>>())
            foreach (var why in parts.Keys.ToList()) parts[why] /= hour;
        foreach (var item in day.Came.Keys) day.Left[item] = (double)DataMgr.Inst.GetPropsNum(item) / (item == PropsType.Gold ? hour : 1);
        Today = new();
        return day;
    }
}
