namespace Halvost.Engine;

/// <summary>Sizes and places what changed in this frame, after all motion and before drawing.</summary>
static class LayoutPass
{
    public static void Run() => Resizes.Run();

    public static void Reset() { }
}
