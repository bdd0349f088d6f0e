using Halvost.App;
using Halvost.Content.Tables;

namespace Halvost.Tests.Assignments;

/// <summary>A task that nobody counts is given to players, and stands still for ever.</summary>
public sealed class CountedDeedsTests
{
    const string Call = ".Did(";

    [Fact]
    public void TheWorldTellsOfEachDeedThatATaskAsksFor()
    {
        using var field = new Field();
        var told = Directory.EnumerateFiles(Path.Combine(GameFiles.Project!, "src", "Server"), "*.cs", SearchOption.AllDirectories).SelectMany(file => Told(File.ReadAllText(file))).ToHashSet();
        var rows = Field.Rows();
        var asked = from table in Tables.Files
                    from row in rows.Of(table.File)
                    where row is not Cfg.Global.CfgAssignmentIcon
                    let action = row.GetType().GetProperty(nameof(TaskActionType))?.GetValue(row) as TaskActionType?
                    where action is not null && Reached.Of(field.Player, action.Value) is null
                    select (Deed: $"{TaskDeeds.DeedOf(action.Value)}", Place: TableBuilder.Place(row));
        var uncounted = asked.DistinctBy(task => task.Deed).Where(task => !told.Contains(task.Deed))
            .Select(task => $"{task.Place}: nobody counts {task.Deed}; call player.Did(TaskActionType.{task.Deed}) in src/Server, where the world lets him do it");
        Assert.True(!uncounted.Any(), string.Join('\n', uncounted));
    }

    /// <summary>The deeds that are named between the brackets of its calls.</summary>
    static IEnumerable<string> Told(string source)
    {
        for (var at = source.IndexOf(Call, StringComparison.Ordinal); at >= 0; at = source.IndexOf(Call, at + 1, StringComparison.Ordinal))
        {
            var (end, open) = (at + Call.Length, 1);
            for (; open > 0; end++) open += source[end] switch { '(' => 1, ')' => -1, _ => 0 };
            foreach (System.Text.RegularExpressions.Match deed in System.Text.RegularExpressions.Regex.Matches(source[at..end], @"TaskActionType\.(\w+)")) yield return deed.Groups[1].Value;
        }
    }
}
