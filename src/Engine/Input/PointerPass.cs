namespace Halvost.Engine;

/// <summary>Hands the step's input events to what lies under the pointer and to the focused field.</summary>
static class PointerPass
{
    public static void Run() { }

    public static void Reset() { }
}
