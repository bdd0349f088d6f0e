using Halvost.UI;

namespace Halvost.Tests.Home;

public sealed class QuarterHourTests(ITestOutputHelper output) : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("quarter-hour").FullName;

    public void Dispose() => Directory.Delete(folder, true);

    /// <summary>For whoever wants to see how the game goes on: pictures of every half minute, and a line of the state.</summary>
    [Fact, Trait("Kind", "slow")]
    public void Watch()
    {
        using var game = new WholeGame(folder, new(2026, 5, 4, 9, 0, 0, DateTimeKind.Utc), "en");
        FirstMinutesTests.Enter(game);
        game.Until(() => !UniWindowHelper.HasWindow<UIOpenShow>(), "the end of the opening");
        var player = new Stranger(game);
        for (var half = 1; half <= 30; half++)
        {
            player.Play(30);
            game.Save($"half-minute-{half:00}");
            output.WriteLine($"{half / 2.0:0.0} min: {player.Story}\n{FirstMinutesTests.Describe()}");
        }
    }
}
