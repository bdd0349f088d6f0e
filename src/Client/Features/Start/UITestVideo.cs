namespace Halvost.UI;

/// <summary>Stands for a rewarded video. Opened with who hears whether it was watched to its end.</summary>
[Window(Constants.UITopOrder)]
public sealed class UITestVideo : UIWindow<UITestVideoComps>
{
    public sealed record Args(Action<bool> OnOver) : WindowArgs<UITestVideo>;

    public const int Seconds = 4;
    const int LeftText = 5030010;

    bool isWatched;

    protected override void OnCreate()
    {
        Comps.mBtnClose.onClick += Close;
        Comps.mSpineCat.SetAnimation(0, "idle", true);
    }

    protected override void OnRefresh()
    {
        isWatched = false;
        Comps.mSliderTime.Value = 0;
        Comps.mSliderTime.DoValue(1, Seconds).SetEase(Ease.Linear).SetUpdate(true).SetId(this);
        Tween.Countdown(Seconds, left => Comps.mTmpTime.Value = L10nHelper.Text(LeftText, left)).SetUpdate(true).SetId(this);
        Tween.DelayedCall(Seconds / 2.0, () => Comps.mSpineCat.SetAnimation(0, "skill")).SetUpdate(true).SetId(this);
        Tween.DelayedCall(Seconds, () =>
        {
            isWatched = true;
            Close();
        }).SetUpdate(true).SetId(this);
    }

    protected override void OnClose()
    {
        Tween.Kill(this);
        Given<Args>()?.OnOver?.Invoke(isWatched);
    }
}
