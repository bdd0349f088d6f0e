namespace Halvost.Tests.Home;

/// <summary>A story played by pointer events alone, perhaps over several starts of the game, in a save folder of its own.</summary>
public abstract class ByHand(string name) : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory(name).FullName;

    public void Dispose()
    {
        Directory.Delete(folder, true);
        GC.SuppressFinalize(this);
    }

    /// <summary>The home screen, once login and opening are over.</summary>
    /// <param name="pictures">Where those that the story takes go; without it none are taken.</param>
    private protected WholeGame Start(DateTime now, string? pictures = null)
    {
        var game = new WholeGame(folder, now, "en", pictures is null ? null : WholeGame.Pictures(pictures));
        FirstMinutesTests.Enter(game);
        game.Until(() => !UniWindowHelper.HasWindow<UIOpenShow>(), "the end of the opening");
        return game;
    }
}
