namespace Halvost.Engine;

/// <summary>Fills interleaved left and right samples, -1 to 1. The span arrives cleared.</summary>
public delegate void AudioMixer(Span<float> stereo);

/// <summary>
/// Where sound leaves the game. A device pulls from the mixer on a thread of its own, a few hundred samples at a time;
/// with no device nobody pulls, and whoever waits for a sound to end must go by the clock.
/// </summary>
public static class AudioOutput
{
    /// <summary>Samples a second and channel.</summary>
    public const int Rate = 48000;

    static volatile AudioMixer? mixer;

    /// <summary>Called on the device's thread: it must neither wait nor allocate. None is silence.</summary>
    public static AudioMixer? Mixer { get => mixer; set => mixer = value; }

    /// <summary>Whether a device is there and pulls.</summary>
    public static bool IsLive { get; set; }

    /// <summary>The device's side. A mixer that throws is taken out: silence is better than the same fault 100 times a second.</summary>
    public static void Pull(Span<float> stereo)
    {
        stereo.Clear();
        if (mixer is not { } current) return;
        try { current(stereo); }
        catch (Exception e)
        {
            mixer = null;
            stereo.Clear();
            Log.Exception(e, "sound");
        }
    }

    public static void Reset() => mixer = null;
}
