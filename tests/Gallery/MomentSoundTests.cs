using Halvost.App;
using Halvost.Engine.Desktop;

namespace Halvost.Tests.Gallery;

/// <summary>What is heard beside what is seen.</summary>
public sealed class MomentSoundTests : IDisposable
{
    readonly EventGroup events = new();
    readonly List<string> heard = [];
    readonly List<SounndPlayEvent> asked = [];

    public MomentSoundTests()
    {
        GameFiles.Refresh();
        GameEngine.Reset();
        GameFiles.Open();
        var clips = Sound.Clips!;
        Sound.Clips = name =>
        {
            heard.Add(name);
            return clips(name);
        };
        events.AddListener<SounndPlayEvent>(asked.Add);
    }

    public void Dispose() => GameEngine.Reset();

    static void Show(string entry)
    {
        var stage = GalleryStage.Open(GalleryEntry.All[entry], "en");
        Assert.True(Studio.Play(() => stage.IsSettled, () => stage.IsPrepared));
        WindowManager.CloseAll();
        stage.Close();
    }

    [Theory]
    [InlineData("hero-obtained", "HeroJoins")]
    [InlineData("hero-star", "HeroJoins")]
    [InlineData("relic-found", "RelicFound")]
    [InlineData("research-done", "ResearchDone")]
    [InlineData("dungeon-rewards", "DungeonCleared")]
    public void AGreatMomentHasASoundOfItsOwn(string entry, string sound)
    {
        Show(entry);
        Assert.Contains(sound, heard);
        Assert.Contains(asked, e => e.SoundType == SoundType.CommonRewardAppear);
    }

    /// <summary>Each card a note, higher with its rarity.</summary>
    [Fact]
    public void TheCardsOfASummonAreHeard()
    {
        Show("summon-pets");
        var notes = asked.Where(e => e.SoundType == SoundType.CommonRewardArrange).Select(e => e.Pitch).ToList();
        Assert.InRange(notes.Count, 30, 35);
        Assert.InRange(notes.Distinct().Count(), 3, 7);
        Assert.All(notes, pitch => Assert.InRange(pitch, 1, 2.3f));
    }
}
