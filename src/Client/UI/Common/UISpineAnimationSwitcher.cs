namespace Halvost.UI;

/// <summary>Keeps the figure beside it playing the animation of a number, so that clips and code choose it alike.</summary>
public sealed class UISpineAnimationSwitcher : Component, IUpdated
{
    int lastAnimIndex = -1;
    bool lastLoop;

    /// <summary>Place in the figure's list of animations.</summary>
    public int AnimIndex { get; set; }
    public bool Loop { get; set; }

    protected override void OnEnable() => Update();

    /// <summary>It begins anew when it is shown again.</summary>
    protected override void OnDisable() => lastAnimIndex = -1;

    public void Update()
    {
        if (AnimIndex == lastAnimIndex && Loop == lastLoop || Get<FigureGraphic>() is not { Data: { } data } figure) return;
        if (AnimIndex != lastAnimIndex && AnimIndex >= 0 && AnimIndex < data.Animations.Count)
        {
            figure.SetAnimation(0, data.Animations.ElementAt(AnimIndex).Name, Loop);
            (lastAnimIndex, lastLoop) = (AnimIndex, Loop);
        }
        if (Loop == lastLoop) return;
        lastLoop = Loop;
        if (figure.Current(0) is { } current) current.Loop = Loop;
    }
}
