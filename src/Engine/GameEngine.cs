namespace Halvost.Engine;

/// <summary>The frame: everything that happens, in its order. One thread, one game to a process.</summary>
public static class GameEngine
{
    /// <summary>Longer gaps (a suspended machine, a breakpoint) are played as one slow frame, not caught up.</summary>
    public const double LongestStep = 0.25;

    public static void Step(double dt)
    {
        MainThread.Install();
        Time.Advance(Math.Clamp(dt, 0, LongestStep));
        Input.BeginStep();
        PointerPass.Run();
        MainThread.Update();
        Events.Update();
        Tasks.Update();
        SingletonRegistry.Update();
        WindowPass.Run();
        Updates.Run();
        MotionPass.Run();
        WindowManager.FinishLoading();
        SceneView.FollowCameras();
        LayoutPass.Run();
        Tasks.FinishFrame();
    }

    /// <summary>What exists now. What grows while the same is done again and again is forgotten somewhere.</summary>
    public static Census TakeCensus() => new(Node.Count, EventChannel.Count, Tweens.Count, Updates.Count);

    /// <summary>What moves now, for who looks for the one that never ends.</summary>
    public static IEnumerable<string> RunningTweens => Tweens.Names;

    public static void Draw(DrawList list) => SceneView.Draw(list);

    /// <summary>Ends the whole game and leaves the process as new: for tests, which all start here.</summary>
    public static void Reset()
    {
        SingletonRegistry.Reset();
        WindowPass.Reset();
        PointerPass.Reset();
        MotionPass.Reset();
        LayoutPass.Reset();
        Updates.Reset();
        SortRoot.Reset();
        Camera.Reset();
        Resizes.Reset();
        LocalizedText.Reset();
        Tasks.Reset();
        Events.Reset();
        Input.Reset();
        Time.Reset();
        AudioOutput.Reset();
        ContentPackage.Reset();
        Lifecycle.Reset();
        Log.Reset();
        Platform.Reset();
        MainThread.Reset();
        Screen.Resize(720, 1280);
    }
}

/// <summary>Numbers of things that must be given up by whoever made them.</summary>
/// <param name="Updated">Components with a call each frame.</param>
public readonly record struct Census(int Nodes, int Subscriptions, int Tweens, int Updated);
