using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Halvost.Content;

/// <summary>What ears would tell about one sound of the package, in figures.</summary>
/// <param name="Loud">Of effects the loudest tenth of a second, of music the average.</param>
/// <param name="Laptop">The same on small speakers.</param>
/// <param name="Air">How much less energy the octave at 4 kHz has than the strongest one, where pluck and sparkle live.</param>
/// <param name="Landing">The peak when a flight of icons lands: one sound each 0.05 s, for 0.4 s.</param>
/// <param name="Often">How often a minute it may sound for hours: then it lies 1 dB above the music.</param>
public sealed partial record SoundFigures(string Name, double Seconds, double Loud, double Laptop, double Air, float Peak, float Landing, double Often)
{
    /// <summary>Seconds from which on a sound is music.</summary>
    const int Long = 20;

    public bool IsMusic => Seconds > Long;

    /// <param name="music">How loud the music is.</param>
    public static SoundFigures Of(string name, SoundBuffer sound, double music)
    {
        var seconds = (double)sound.Frames / sound.Rate;
        var isMusic = seconds > Long;
        return new(name, seconds, Loudness.Measure(sound, isMusic), Loudness.Measure(sound, isMusic, Loudness.Laptop), Spectrum.Octave(sound, 4000), sound.Peak,
            isMusic ? 0 : Land(sound).Peak, Math.Pow(10, (music + 1 - Loudness.Often(sound, 1)) / 10));
    }

    public static SoundBuffer Read(SoundPack pack, SoundRecord record)
    {
        var sound = new SoundBuffer(record.Rate);
        sound.Reserve(record.Frames);
        var samples = MemoryMarshal.Cast<byte, short>(pack.Packed(record));
        for (var i = 0; i < record.Frames; i++)
            (sound.Left[i], sound.Right[i]) = (samples[i * record.Channels] / 32768f, samples[i * record.Channels + record.Channels - 1] / 32768f);
        return sound;
    }

    /// <summary>How loud the music of a package is.</summary>
    public static double Music(SoundPack pack) => Loudness.Measure(Read(pack, pack.Records.MaxBy(r => (double)r.Frames / r.Rate)), average: true);

    static SoundBuffer Land(SoundBuffer sound)
    {
        var all = new SoundBuffer(sound.Rate);
        for (var n = 0; n < 8; n++)
        {
            var first = sound.Rate * n / 20;
            all.Reserve(first + sound.Frames);
            for (var i = 0; i < sound.Frames; i++)
            {
                all.Left[first + i] += sound.Left[i];
                all.Right[first + i] += sound.Right[i];
            }
        }
        return all;
    }

    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Name} {Seconds:0.00} s  {Loud:0.0} dB  laptop {Laptop:0.0}  4 kHz {Air:0}  peak {Peak:0.00}")
        + (IsMusic ? "" : string.Create(CultureInfo.InvariantCulture, $"  landing {Landing:0.00}  often {Often:0}"));

    /// <summary>The blows of each rarity on a laptop, faintest and loudest, from the commonest up.</summary>
    public static List<(string Rarity, double Least, double Most)> Blows(IEnumerable<SoundFigures> sounds) =>
        [.. from sound in sounds
            let blow = Blow().Match(sound.Name)
            where blow.Success
            group sound.Laptop by Enum.Parse<Cfg.RarityType>(blow.Groups[1].ValueSpan) into rarity
            orderby rarity.Key
            select ($"{rarity.Key}", rarity.Min(), rarity.Max())];

    [GeneratedRegex("^Skill([A-Z][a-z]+)[0-9]Hit$")]
    private static partial Regex Blow();
}
