using System.Text.RegularExpressions;

namespace Halvost.Content.Tables;

/// <summary>
/// What must hold for a group of tables so that the game can use them: it asks for many rows without a second look. Each
/// group stands in the list of <see cref="All"/>.
/// </summary>
abstract partial class TableRules
{
    static IEnumerable<TableRules> All => [new GlobalRules(), new SettingsRules(), new FighterRules(), new SkillRules(), new StageRules(), new BoardRules(), new TaskRules(), new GrowthRules(), new RelicRules(),
        new EventRules(), new ShopRules(), new DiscountRules(), new GemRules(), new PlaceRules(), new SourceRules()];

    readonly Dictionary<TableRecordBase, TableRecordBase> written = [];
    List<string> faults = [];

    protected Cfg.Tables Tables { get; private set; } = null!;

    /// <summary>What breaks from now on may have been named already.</summary>
    protected bool HasFaults => faults.Count > 0;

    protected abstract void Check();

    /// <param name="rows">As they were written, for the places of faults.</param>
    /// <param name="tables">The same rows, loaded.</param>
    public static void CheckAll(TableRows rows, Cfg.Tables tables, List<string> faults)
    {
        foreach (var rules in All)
        {
            (rules.Tables, rules.faults) = (tables, faults);
            foreach (var ((file, _, _), table) in Cfg.Tables.Files.Zip(tables.All))
            {
                foreach (var (source, loaded) in rows.Of(file).Zip(table.Rows))
                    rules.written[loaded] = source;
            }

            try
            {
                rules.Check();
            }
            catch (Exception) when (rules.HasFaults)
            {
                // It has stumbled over what another one has named.
            }
        }
    }

    /// <param name="what">Said when it does not hold.</param>
    protected void Expect(bool holds, TableRecordBase row, string what)
    {
        if (!holds)
            faults.Add($"{TableBuilder.Place(written[row])}: {TableCheck.NameOf(row)}: {what}");
    }

    /// <summary>For what no row can be blamed for.</summary>
    protected void Expect(bool holds, string table, string what)
    {
        if (!holds)
            faults.Add($"{table}: {what}");
    }

    /// <summary>Rows with the numbers 1, 2, 3...</summary>
    protected void ExpectNumbered<TRow>(IEnumerable<TRow> rows, Func<TRow, int> number)
        where TRow : TableRecordBase
    {
        var next = 1;
        foreach (var row in rows)
            Expect(number(row) == next++, row, $"the rows must be numbered from 1 without gaps, this one has {number(row)}");
    }

    /// <summary>For windows that have so many cells.</summary>
    protected void ExpectAtMost(IEnumerable<TableRecordBase> rows, int count)
    {
        foreach (var row in rows.Skip(count))
            Expect(false, row, $"only {count} can be shown");
    }

    /// <summary>A lock must name the video or the pack that opens it.</summary>
    protected void CheckLock(TableRecordBase row, LockCfg rule)
    {
        if (rule.LockType == LockType.Ad)
            Expect(rule.LockParams is [var ad, ..] && Tables.TbAdConfig.GetOrDefault(ad) is not null, row, "its lock names no video");
        else if (rule.LockType is LockType.Pay or LockType.Package)
            Expect(rule.LockParams is [var pack, ..] && Tables.TbShopItem.GetOrDefault(pack) is not null, row, "its lock names no pack");
    }

    /// <summary>Windows make the words of such tasks from what they ask for.</summary>
    protected void CheckTitle(TableRecordBase row, ITask task)
    {
        Expect(task.NumRequire > 0, row, "would be done before it begins");
        var isStage = task.TaskActionType == TaskActionType.Adverture;
        Expect(!isStage || Tables.TbMainStage.GetOrDefault(task.NumRequire) is not null, row, $"there is no main stage {task.NumRequire}");
        var (kind, deed) = (TaskDeeds.RowOf(task, Tables), TaskDeeds.DeedOf(task.TaskActionType));
        var about = Tables.TbAssignmentIcon.DataList.Exists(other => other.TaskActionType == deed) ? $" about {task.StageType}, {task.PropsType} or {task.EquipmentType}" : "";
        Expect(kind is not null, row, $"content/tables/Assignments/TaskKinds.cs has no line for {deed}{about}");
        Expect(kind is null || isStage || kind.Text > 0, row, "its kind has no words");
        Expect(kind is null || isStage || task.TaskActionType is TaskActionType.Dungeon or TaskActionType.EquipmentLevel || LastPlaceholder(kind.Text) < 0, row, "how often it asks for something would be read as a level");
    }

    protected static bool Rises<T>(IEnumerable<T> values)
        where T : IComparable<T> => values.Zip(values.Skip(1)).All(pair => pair.First.CompareTo(pair.Second) < 0);

    protected static BigInteger Value(IEnumerable<StatsValue> stats, StatsType type) => stats.FirstOrDefault(s => s.Type == type)?.Value ?? 0;

    protected PropsType? TypeOf(int item) => Tables.TbProps.GetOrDefault(item)?.Type;

    /// <summary>The highest {n} of a text, -1 without any.</summary>
    protected int LastPlaceholder(int text) =>
        Tables.TbLocalization.GetOrDefault(text) is { } row ? Placeholder().Matches(row.Chinese).Select(m => m.Groups[1].Value[0] - '0').DefaultIfEmpty(-1).Max() : -1;

    [GeneratedRegex(@"\{(\d)")]
    private static partial Regex Placeholder();
}
