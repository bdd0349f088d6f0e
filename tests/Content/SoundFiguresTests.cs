using Halvost.App;
using Halvost.Content;

namespace Halvost.Tests.Content;

public class SoundFiguresTests
{
    [Theory]
    [InlineData(60, -60, -18)]
    [InlineData(250, -7, -5)]
    [InlineData(1000, -0.5, 0.5)]
    public void ALaptopSwallowsLows(double hertz, double least, double most)
    {
        var tone = new SoundBuffer(48000);
        tone.Reserve(48000);
        for (var i = 0; i < tone.Frames; i++) tone.Left[i] = tone.Right[i] = (float)(0.3 * Math.Sin(2 * Math.PI * hertz * i / 48000));
        Assert.InRange(Loudness.Measure(tone, above: Loudness.Laptop) - Loudness.Measure(tone), least, most);
    }

    [Fact]
    public void OnALaptopNoBlowIsFainterThanThoseOfTheRarityBelow()
    {
        GameFiles.Refresh();
        using var pack = SoundPack.Open(Path.Combine(GameFiles.Package, SoundStep.PackageFile));
        var blows = SoundFigures.Blows(pack.Records.Where(r => r.Name.StartsWith("Skill", StringComparison.Ordinal)).Select(r => SoundFigures.Of(r.Name, SoundFigures.Read(pack, r), 0)));
        Assert.Equal(["Common", "Uncommon", "Rare", "Epic", "Mythic"], blows.Select(b => b.Rarity));
        Assert.All(blows.Zip(blows.Skip(1)), pair => Assert.True(pair.Second.Least >= pair.First.Most, $"{pair}"));
    }

    [Theory]
    [InlineData("BGMMain", -24)]
    [InlineData("CommonGetReward", -18)]
    [InlineData("StageVictory", -18)]
    [InlineData("CharacterUpgrade", -18)]
    public void NothingGreatIsMuffled(string name, double least)
    {
        GameFiles.Refresh();
        using var pack = SoundPack.Open(Path.Combine(GameFiles.Package, SoundStep.PackageFile));
        Assert.InRange(SoundFigures.Of(name, SoundFigures.Read(pack, pack.Records.Single(r => r.Name == name)), 0).Air, least, -8);
    }
}
