namespace Halvost.Tests.Activities;

/// <summary>A badge is a promise: who has taken all that there is sees none.</summary>
public sealed class QuietEveningTests(ITestOutputHelper output)
{
    const int Days = 21;

    [Fact, Trait("Long", ""), Trait("Kind", "slow")]
    public void NothingCallsWhoHasTakenAllThereIs()
    {
        var folder = Directory.CreateTempSubdirectory("halvost").FullName;
        try
        {
            // 08:00 in UTC+8.
            using var field = new Field(options: new() { Seed = 12, Folder = folder }, start: new DateTime(2026, 5, 4, 0, 0, 0, DateTimeKind.Utc)) { FrameTime = 1.0 / 15 };
            var player = new FreePlayer(field);
            var lit = new List<string>();
            for (var day = 1; day <= Days; day++)
            {
                if (day > 1) player.Sleep();
                player.PlayDay(day);
                if (day == 1) continue;
                player.TakeRest();
                // A thief whom his guard has not beaten stays for his hour, and calls for another try.
                var isRobbed = FarmService.Inst.Data.LandData.Any(land => land.LandState == LandState.Stealing);
                var badges = player.Badges().Where(badge => !isRobbed || !badge.StartsWith(RedDotMgr.FarmStatue, StringComparison.Ordinal)).ToList();
                output.WriteLine($"day {day}, stage {DataMgr.PassedMainStage}: {string.Join(", ", badges)}");
                lit.AddRange(badges.Select(badge => $"day {day}: {badge}"));
            }
            Assert.Empty(lit);
        }
        finally { Directory.Delete(folder, true); }
    }
}
