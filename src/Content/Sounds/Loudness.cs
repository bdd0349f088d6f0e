namespace Halvost.Content;

/// <summary>How loud a sound seems: energy after the ear's own filter, in decibels below full scale.</summary>
public static class Loudness
{
    /// <summary>Hertz below which a laptop plays next to nothing.</summary>
    public const double Laptop = 250;

    /// <summary>The loudest tenth of a second for effects, the average for music.</summary>
    /// <param name="above">Hertz below which nothing counts.</param>
    public static double Measure(SoundBuffer sound, bool average = false, double above = 0)
    {
        var window = average ? sound.Frames : Math.Min(Math.Max(sound.Frames, 1), sound.Rate / 10);
        var left = Filter(sound.Left, sound.Frames, sound.Rate, above);
        var right = Filter(sound.Right, sound.Frames, sound.Rate, above);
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

    /// <summary>What it comes to when it sounds so often for hours, to be compared with the music.</summary>
    public static double Often(SoundBuffer sound, double timesAMinute) =>
        Measure(sound, average: true) + 10 * Math.Log10(Math.Max(1e-12, (double)sound.Frames / sound.Rate * timesAMinute / 60));

    static double[] Filter(float[] samples, int count, int rate, double above)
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
        if (above > 0)
            for (var pass = 0; pass < 2; pass++) CutLows(to, above / rate);
        return to;
    }

    /// <summary>12 dB less with each octave below.</summary>
    static void CutLows(double[] samples, double above)
    {
        var k = Math.Tan(Math.PI * above);
        var whole = 1 / (1 + Math.Sqrt(2) * k + k * k);
        var (b, c) = (2 * (k * k - 1) * whole, (1 - Math.Sqrt(2) * k + k * k) * whole);
        double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            var x = samples[i];
            var y = (x - 2 * x1 + x2) * whole - b * y1 - c * y2;
            (x2, x1, y2, y1) = (x1, x, y1, y);
            samples[i] = y;
        }
    }
}
