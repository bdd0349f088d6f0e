using Halvost.Content;

namespace Halvost.Tests.Content;

public class MonthTests
{
    [Fact]
    public void AMonthUsesAllThatMakesStrong()
    {
        var output = new StringWriter();
        Assert.Equal(0, MonthReport.Print(TableRulesTests.content, [], output, count: 1));
        var lines = output.ToString().Split('\n');
        var stages = Figures("Stage passed");
        Assert.Equal(stages.Order().Distinct(), stages);
        Assert.All(["Skills", "Magic gear", "Pets", "Collection", "Enhancement", "Heroes", "Mastery", "Relics", "Research", "Blessings", "Traits"], source => Assert.InRange(Figures("  " + source)[^1], 1, 99));

        double[] Figures(string name) =>
            [.. lines.Single(line => line.StartsWith(name, StringComparison.Ordinal))[28..].Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(figure => double.Parse(figure, CultureInfo.InvariantCulture))];
    }
}
