namespace Halvost.Content;

/// <summary>The echo of a room: eight delays that feed each other and swallow the highs.</summary>
static class Room
{
    static readonly double[] delays = [0.0297, 0.0371, 0.0411, 0.0437, 0.0533, 0.0611, 0.0687, 0.0797];

    /// <param name="wet">How loud the room is.</param>
    /// <param name="seconds">Until it is silent.</param>
    public static void Apply(SoundBuffer sound, double wet, double seconds)
    {
        if (wet <= 0) return;
        var dry = sound.Frames;
        sound.Reserve(dry + (int)(seconds * 0.9 * sound.Rate));
        var lines = delays.Select(d => new float[(int)(d * sound.Rate)]).ToArray();
        var at = new int[8];
        var low = new float[8];
        var keep = delays.Select(d => (float)Math.Pow(0.001, d / seconds)).ToArray();
        var early = new float[(int)(0.013 * sound.Rate)];
        Span<float> v = stackalloc float[8];
        var damp = (float)(1 - Math.Exp(-2 * Math.PI * 3800 / sound.Rate));
        float loud = (float)wet * 0.5f, cut = 0;
        for (var i = 0; i < sound.Frames; i++)
        {
            var into = (sound.Left[i] + sound.Right[i]) * 0.5f;
            // Lows would only make the room muddy.
            cut += (into - cut) * 0.02f;
            into -= cut;
            var slot = i % early.Length;
            (into, early[slot]) = (early[slot], into);
            var sum = 0f;
            for (var n = 0; n < 8; n++)
            {
                low[n] += (lines[n][at[n]] - low[n]) * damp;
                v[n] = low[n] * keep[n];
                sum += v[n];
            }
            sum *= 0.25f;
            for (var n = 0; n < 8; n++)
            {
                lines[n][at[n]] = v[n] - sum + into;
                if (++at[n] == lines[n].Length) at[n] = 0;
            }
            sound.Left[i] += (v[0] + v[2] - v[4] + v[6]) * loud;
            sound.Right[i] += (v[1] - v[3] + v[5] + v[7]) * loud;
        }
    }
}
