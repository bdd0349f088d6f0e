using Cfg;
using Halvost.Content.Tables;
using Halvost.Rules;
using Halvost.Server;
using Halvost.Tests.Net;

namespace Halvost.Tests.Guild;

public sealed class DragonWeekTests(ITestOutputHelper output)
{
    [Theory, InlineData(23), InlineData(1)]
    public void Measure(int server)
    {
        using var online = new Online(new() { Fault = Assert.Fail }, new TableBuilder(WorldTests.ContentFolder()).Rows, new(2026, 1, 5, 1, 0, 0, DateTimeKind.Utc));
        online.Enter(server);
        var world = online.World;
        output.WriteLine($"server {server} open {world.OpenDays(server)} days");
        for (var week = 0; week < 6; week++)
        {
            var watch = System.Diagnostics.Stopwatch.StartNew();
            var people = world.Population.Of(server);
            var now = world.Clock.Now;
            var monday = GameCalendar.WeekStart(now);
            var line = "";
            for (var day = 0; day < 7; day++)
            {
                var fights = people.Select(one => one.DragonFightsOn(GameCalendar.DayNumber(monday) + day)).Where(one => one.Count > 0).ToList();
                line += $" {fights.Count}: {BigIntegerFormatter.AAFormat(fights.Aggregate(System.Numerics.BigInteger.Zero, (sum, one) => sum + one.Damage) / 12)}";
            }
            output.WriteLine($"{world.OpenDays(server)} {people.Max(p => p.StageAt(now))} {people.Select(p => p.StageAt(now)).Order().ElementAt(160)} {line} {watch.ElapsedMilliseconds} ms; levels {string.Join(' ', world.Guilds(server).All.Select(g => Guilds.DragonOf(g, now).Level))}");
            if (server == 1 && week > 0) world.MoveTime(TimeSpan.FromDays(28));
            world.MoveTime(TimeSpan.FromDays(7));
        }
        for (var level = 1; level <= 20; level++) output.WriteLine($"{level} {DragonWalk.Life(level).Hp}");
    }
}
