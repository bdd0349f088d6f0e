namespace Halvost.Content;

/// <summary>How the energy of a sound is spread over low and high tones.</summary>
static class Spectrum
{
    public const int Window = 2048;

    /// <summary>The energy of each band around one moment, from the lowest up.</summary>
    /// <param name="middle">Its frame.</param>
    public static double[] At(SoundBuffer sound, int middle)
    {
        var (re, im) = (new double[Window], new double[Window]);
        var start = middle - Window / 2;
        for (var i = Math.Max(0, -start); i < Window && start + i < sound.Frames; i++)
            re[i] = (sound.Left[start + i] + sound.Right[start + i]) * (0.5 - 0.5 * Math.Cos(2 * Math.PI * i / Window));
        Transform(re, im);
        var power = new double[Window / 2];
        for (var i = 0; i < power.Length; i++) power[i] = re[i] * re[i] + im[i] * im[i];
        return power;
    }

    /// <summary>How much less energy the octave around a pitch has than the strongest one, in decibels.</summary>
    public static double Octave(SoundBuffer sound, double hertz)
    {
        var all = new double[Window / 2];
        for (var middle = 0; middle < sound.Frames + Window / 2; middle += Window / 2)
        {
            var power = At(sound, middle);
            for (var i = 0; i < all.Length; i++) all[i] += power[i];
        }
        var most = 1e-12;
        for (var at = hertz / 64; at < sound.Rate / 2; at *= 2) most = Math.Max(most, Around(at));
        return 10 * Math.Log10(Math.Max(1e-12, Around(hertz)) / most);

        double Around(double middle)
        {
            var sum = 0.0;
            for (var i = (int)Math.Ceiling(middle / Math.Sqrt(2) * Window / sound.Rate); i < Math.Min(all.Length, middle * Math.Sqrt(2) * Window / sound.Rate); i++) sum += all[i];
            return sum;
        }
    }

    static void Transform(double[] re, double[] im)
    {
        var n = re.Length;
        for (int i = 1, j = 0; i < n; i++)
        {
            var bit = n >> 1;
            for (; (j & bit) != 0; bit >>= 1) j ^= bit;
            j ^= bit;
            if (i < j) ((re[i], re[j]), (im[i], im[j])) = ((re[j], re[i]), (im[j], im[i]));
        }
        for (var size = 2; size <= n; size *= 2)
        {
            var (sin, cos) = Math.SinCos(-2 * Math.PI / size);
            for (var from = 0; from < n; from += size)
            {
                double x = 1, y = 0;
                for (var i = 0; i < size / 2; i++)
                {
                    var (a, b) = (from + i, from + i + size / 2);
                    var (r, s) = (re[b] * x - im[b] * y, re[b] * y + im[b] * x);
                    (re[b], im[b], re[a], im[a]) = (re[a] - r, im[a] - s, re[a] + r, im[a] + s);
                    (x, y) = (x * cos - y * sin, x * sin + y * cos);
                }
            }
        }
    }
}
