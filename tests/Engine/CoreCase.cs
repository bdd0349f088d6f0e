namespace Halvost.Tests.Engine;

/// <summary>An engine of its own for each test, without a scene.</summary>
public abstract class CoreCase
{
    protected const double Tick = 1.0 / 60;

    protected readonly List<string> heard = [];

    protected CoreCase() => GameEngine.Reset();

    protected static void Steps(int count)
    {
        for (var i = 0; i < count; i++)
            GameEngine.Step(Tick);
    }
}
