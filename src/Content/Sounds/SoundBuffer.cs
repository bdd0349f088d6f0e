namespace Halvost.Content;

/// <summary>Stereo samples that notes are added to. It grows as they ring on.</summary>
public sealed class SoundBuffer(int rate)
{
    public int Rate => rate;
    public float[] Left = new float[rate], Right = new float[rate];
    public int Frames { get; private set; }

    public void Reserve(int frames)
    {
        if (frames <= Frames) return;
        Frames = frames;
        if (frames <= Left.Length) return;
        Array.Resize(ref Left, Math.Max(frames, Left.Length * 2));
        Array.Resize(ref Right, Left.Length);
    }

    /// <summary>What rings on past the end is heard at the beginning of the next round.</summary>
    public void Wrap(int frames)
    {
        for (var i = frames; i < Frames; i++)
        {
            Left[i % frames] += Left[i];
            Right[i % frames] += Right[i];
        }
        Cut(frames);
    }

    public void Cut(int frames)
    {
        Array.Clear(Left, frames, Left.Length - frames);
        Array.Clear(Right, frames, Right.Length - frames);
        Frames = frames;
    }

    /// <summary>Drops what cannot be heard at the end, and lets both ends come from and go to zero.</summary>
    public void Trim()
    {
        var end = Frames;
        while (end > 1 && Math.Abs(Left[end - 1]) < 0.0006f && Math.Abs(Right[end - 1]) < 0.0006f) end--;
        Cut(end);
        int rise = Math.Min(end, rate / 3000), fall = Math.Min(end, rate / 60);
        for (var i = 0; i < rise; i++) Scale(i, (float)i / rise);
        for (var i = 0; i < fall; i++) Scale(end - 1 - i, 0.5f - 0.5f * MathF.Cos(MathF.PI * i / fall));
    }

    public void Scale(float by)
    {
        for (var i = 0; i < Frames; i++) Scale(i, by);
    }

    void Scale(int i, float by)
    {
        Left[i] *= by;
        Right[i] *= by;
    }

    public float Peak
    {
        get
        {
            var peak = 0f;
            for (var i = 0; i < Frames; i++) peak = Math.Max(peak, Math.Max(Math.Abs(Left[i]), Math.Abs(Right[i])));
            return peak;
        }
    }

    /// <summary>Whether both sides differ enough to be kept.</summary>
    public bool IsWide
    {
        get
        {
            for (var i = 0; i < Frames; i++)
                if (Math.Abs(Left[i] - Right[i]) > 0.002f) return true;
            return false;
        }
    }

    public short[] ToSamples(int channels)
    {
        var samples = new short[Frames * channels];
        for (var i = 0; i < Frames; i++)
        {
            if (channels == 1) samples[i] = Round((Left[i] + Right[i]) / 2);
            else (samples[i * 2], samples[i * 2 + 1]) = (Round(Left[i]), Round(Right[i]));
        }
        return samples;
    }

    static short Round(float v) => (short)Math.Clamp(MathF.Round(v * 32767), -32767, 32767);
}
