namespace Halvost.Engine;

/// <summary>Tweens, clips, figures and particles move here, after all game code of the frame.</summary>
static class MotionPass
{
    public static void Run()
    {
        Tweens.Run();
        ClipPlayer.RunAll();
        Figures.Run();
        ParticleGraphic.RunAll();
        TrailGraphic.RunAll();
        Sound.Update();
    }

    public static void Reset()
    {
        Tweens.Reset();
        ClipPlayer.Reset();
        Figures.Reset();
        ParticleGraphic.ResetAll();
        TrailGraphic.ResetAll();
        Effects.Reset();
        Sound.Reset();
    }
}
