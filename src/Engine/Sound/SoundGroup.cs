namespace Halvost.Engine;

/// <summary>Sounds that share a volume and a number of players.</summary>
public sealed class SoundGroup
{
    internal readonly SoundVoice[] Voices;
    float volume = 1;
    bool mute;

    internal SoundGroup(string name, int players)
    {
        Name = name;
        Voices = new SoundVoice[Math.Max(1, players)];
        for (var i = 0; i < Voices.Length; i++) Voices[i] = new();
    }

    public string Name { get; }
    public int Players => Voices.Length;

    /// <summary>0 to 1. A change is heard as a short fade.</summary>
    public float Volume { get => volume; set { volume = Math.Clamp(value, 0, 1); Tell(); } }
    public bool Mute { get => mute; set { mute = value; Tell(); } }

    /// <summary>How far the pitch may wander from one play to the next, so that many equal hits do not drone. 0.05 is just heard.</summary>
    public float Variation { get; set; }

    /// <summary>Seconds in which a sound that gives way fades out under the new one.</summary>
    public float Crossfade { get; set; } = 0.01f;

    void Tell() => Volatile.Write(ref target, mute ? 0 : volume);

    // The mixing thread's side.
    float target = 1, gain = 1;

    internal void Mix(Span<float> stereo)
    {
        // Twelve hundredths of a second to get two thirds of the way.
        var from = gain;
        gain += (Volatile.Read(ref target) - gain) * Math.Min(1, stereo.Length / 2 / (0.12f * AudioOutput.Rate));
        if (gain < 0.0001f && target == 0) gain = 0;
        foreach (var voice in Voices) voice.Mix(stereo, from, gain);
    }
}
