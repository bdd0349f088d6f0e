using System.Runtime.InteropServices;

namespace Halvost.Engine;

// A window that opens shows dozens of pictures for the first time. Each gets its place as it is met, so that the drawing
// goes on; their pixels are read at its end, by all processors at once.
public static partial class Atlas
{
    static readonly List<Arrival> arrivals = [];

    /// <summary>Called after each drawing, before it is shown.</summary>
    public static void EndFrame()
    {
        if (arrivals.Count == 0) return;
        if (arrivals.Count == 1) arrivals[0].Read();
        else Parallel.For(0, arrivals.Count, static i => arrivals[i].Read());
        foreach (var arrival in arrivals) arrival.Enter();
        arrivals.Clear();
    }

    /// <param name="x">Of its place on the page, the edge that is repeated included.</param>
    sealed unsafe class Arrival(Sprite sprite, int level, int width, int height, int page, int x, int y)
    {
        readonly int w = width + 2 * Gap, h = height + 2 * Gap;
        byte* padded;
        Exception? fault;

        public void Read()
        {
            padded = (byte*)NativeMemory.Alloc((nuint)(w * h * 4));
            try
            {
                using var pixels = new Scratch(width * height * 4);
                sprite.Pixels.Read(pixels.Span, level);
                Pad(pixels.Span, width, height, new(padded, w * h * 4));
            }
            catch (Exception e)
            {
                // Nothing of what lay there before.
                NativeMemory.Clear(padded, (nuint)(w * h * 4));
                fault = e;
            }
        }

        public void Enter()
        {
            if (fault is not null) Log.Exception(fault, sprite.Name);
            device.Update(page, x, y, w, h, new(padded, w * h * 4));
            NativeMemory.Free(padded);
        }
    }
}
