namespace Halvost.Engine;

/// <summary>The open windows' turn in the frame.</summary>
static class WindowPass
{
    public static void Run() => WindowManager.Run();

    public static void Reset() => WindowManager.Reset();
}
