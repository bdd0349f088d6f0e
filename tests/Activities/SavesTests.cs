using Halvost.App;

namespace Halvost.Tests.Activities;

/// <summary>Players who began some days ago and left a moment before now, for `./play --save`.</summary>
public sealed class SavesTests(ITestOutputHelper output)
{
    static readonly string folder = Environment.GetEnvironmentVariable("HALVOST_SAVES") is { Length: > 0 } place ? place : Path.Combine(GameFiles.Project!, ".build", "saves");

    [Theory, InlineData(1), InlineData(5), InlineData(14), InlineData(30), Trait("Long", ""), Trait("Kind", "slow")]
    public void Saves(int days)
    {
        var save = Path.Combine(folder, $"day{days}");
        if (Directory.Exists(save)) Directory.Delete(save, true);
        var now = DateTime.UtcNow - TimeSpan.FromMinutes(1);
        output.WriteLine($"{save}: {Play(save, days, now - TimeSpan.FromDays(days - 1) - FreePlayer.LongestDay, now)}");
    }

    /// <summary>Days of three visits each, without windows.</summary>
    /// <param name="left">When he was last seen.</param>
    internal static string Play(string save, int days, DateTime start, DateTime left)
    {
        using var field = new Field(options: new() { Seed = 12 }, start: start, save: save) { FrameTime = 1.0 / 15 };
        var player = new FreePlayer(field);
        for (var day = 1; day <= days; day++)
        {
            if (day > 1) player.Sleep();
            player.PlayDay(day);
        }
        field.Sleep(left - Platform.Clock.UtcNow);
        foreach (var lesson in TableMgr.Tables.TbGuide.DataList.Where(IsPast)) DataMgr.Inst.SetCompletedGuide(lesson.Id);
        // Whoever opens such a save wants to see how strong he is, not what his hero does without skills.
        LocalDataMgr.Inst.SetInt(Constants.AutoSkillKey, 1, isGlobal: false);
        field.Step(10);
        var story = $"stage {DataMgr.PassedMainStage}, left at {Platform.Clock.UtcNow:u}\nBadges: {string.Join(", ", player.Badges())}";
        field.Save();
        return story;
    }

    /// <summary>He plays by requests, which teach him nothing.</summary>
    static bool IsPast(CfgGuide lesson) => lesson.Triggers.TrueForAll(trigger =>
        trigger.Type != (int)GuideTriggerType.StagePassed || int.Parse(trigger.Params[0], CultureInfo.InvariantCulture) <= DataMgr.PassedMainStage);
}
