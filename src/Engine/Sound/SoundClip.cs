namespace Halvost.Engine;

/// <summary>A sound's samples: 16 bits, one or two channels. They may still be on their way from the disk.</summary>
public sealed class SoundClip(string name, int rate, int channels, int frames, Func<short[]>? read)
{
    Func<short[]>? read = read;
    volatile short[]? samples;
    int loading;

    public string Name { get; } = name;

    /// <summary>Frames a second; a frame is one sample of each channel.</summary>
    public int Rate { get; } = rate;
    public int Channels { get; } = channels;
    public int Frames { get; } = frames;
    public double Seconds => (double)Frames / Rate;

    /// <summary>Null until loaded; empty when it could not be.</summary>
    public short[]? Samples => samples;

    public static SoundClip Of(string name, int rate, int channels, short[] samples) =>
        new(name, rate, channels, samples.Length / channels, null) { samples = samples };

    /// <summary>What plays in place of a sound that is not there.</summary>
    public static SoundClip Silence(string name) => Of(name, AudioOutput.Rate, 1, []);

    /// <summary>Reads short sounds at once and long ones beside the game, which goes on meanwhile.</summary>
    public void Load()
    {
        if (samples is not null || Interlocked.Exchange(ref loading, 1) != 0) return;
        if (Frames * Channels < 200_000) Read();
        else Task.Run(Read);
    }

    void Read()
    {
        try
        {
            var got = read!();
            samples = got.Length == Frames * Channels ? got : throw new InvalidDataException($"it has {got.Length} samples instead of {Frames * Channels}");
        }
        catch (Exception e) when (e is IOException or InvalidDataException or UnauthorizedAccessException or ObjectDisposedException)
        {
            samples = [];
            Log.Error($"The sound {Name} cannot be used: {e.Message}");
        }
        read = null;
    }
}
