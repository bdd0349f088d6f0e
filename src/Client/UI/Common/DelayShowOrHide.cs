namespace Halvost.UI;

/// <summary>Shows its node some seconds after it was switched on, and hides it some seconds after that moment.</summary>
public sealed class DelayShowOrHide : Component
{
    Tween showTween, hideTween;

    public float Time2DelayShow { get; set; }
    public float Time2DelayHide { get; set; }

    /// <summary>Speed of both delays; the game's own speed does not count.</summary>
    public float TimeScale { get; set; } = 1;

    protected override void OnEnable()
    {
        // Being shown by the first call enables the node again while both are still alive: nothing begins anew.
        if (Time2DelayShow > 0 && !showTween.IsAlive)
        {
            Node.SetActive(false);
            showTween = After(Time2DelayShow, true);
        }
        if (Time2DelayHide > 0 && !hideTween.IsAlive) hideTween = After(Time2DelayHide, false);
    }

    Tween After(float seconds, bool active) =>
        Tween.DelayedCall(seconds, () => Node.SetActive(active)).SetUpdate(unscaled: true).SetTimeScale(TimeScale);

    protected override void OnCreate() => (showTween, hideTween) = (default, default);
    protected override void OnDisable() => Cancel();
    protected override void OnDestroy() => Cancel();

    void Cancel()
    {
        showTween.Kill();
        hideTween.Kill();
    }
}
