namespace Halvost.Content;

/// <summary>How loud a sound seems: energy after the ear's own filter, in decibels below full scale.</summary>
public static class Loudness
{
    /// <summary>The loudest tenth of a second for effects, the average for music.</summary>
    public static double Measure(SoundBuffer sound, bool average = false)
    {
        var window = average ? sound.Frames : Math.Min(Math.Max(sound.Frames, 1), sound.Rate / 10);
        var left = Filter(sound.Left, sound.Frames, sound.Rate);
        var right = Filter(sound.Right, sound.Frames, sound.Rate);
        double sum = 0, most = 0;
        // A shorter sound seems quieter than its energy: it counts as if it lasted the tenth.
        var full = average ? sound.Frames : sound.Rate / 10;
        for (var i = 0; i < sound.Frames; i++)
        {
            sum += left[i] * left[i] + right[i] * right[i];
            if (i >= window) sum -= left[i - window] * left[i - window] + right[i - window] * right[i - window];
            most = Math.Max(most, sum);
        }
        return 10 * Math.Log10(Math.Max(1e-12, most / 2 / Math.Max(1, full)));
    }

    static double[] Filter(float[] samples, int count, int rate)
    {
        var to = new double[count];
        // Highs lifted by 4 dB from 1.5 kHz up, lows cut below 60 Hz.
        double low = 0, rumble = 0, k = 1 - Math.Exp(-2 * Math.PI * 1500 / rate), r = 1 - Math.Exp(-2 * Math.PI * 60 / rate);
        for (var i = 0; i < count; i++)
        {
            rumble += (samples[i] - rumble) * r;
            var v = samples[i] - rumble;
            low += (v - low) * k;
            to[i] = low + (v - low) * 1.58;
        }
        return to;
    }
}
