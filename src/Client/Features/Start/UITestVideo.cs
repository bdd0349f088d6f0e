namespace Halvost.UI;

/// <summary>Stands for a rewarded video. Opened with who hears whether it was watched to its end.</summary>
[Window(Constants.UITopOrder)]
public sealed class UITestVideo : UIWindow<UITestVideoComps>
{
    public sealed record Args(Action<bool> OnOver) : WindowArgs<UITestVideo>;

    const string SeenKey = "VideoDay";
    const int LeftText = 5030010, First = 4, Later = 1;

    static int Today => (int)GameCalendar.DayNumber(TimeHelper.GetTimeStamp());

    /// <summary>A day's first is worth a look; after it everybody knows the cat.</summary>
    public static int Seconds => LocalDataMgr.Inst.GetInt(SeenKey, 0, true) == Today ? Later : First;

    bool isWatched;

    protected override void OnCreate()
    {
        Comps.mBtnClose.onClick += Close;
        Comps.mSpineCat.SetAnimation(0, "idle", true);
    }

    protected override void OnRefresh()
    {
        isWatched = false;
        var seconds = Seconds;
        Comps.mSliderTime.Value = 0;
        Comps.mSliderTime.DoValue(1, seconds).SetEase(Ease.Linear).SetUpdate(true).SetId(this);
        Tween.Countdown(seconds, left => Comps.mTmpTime.Value = L10nHelper.Text(LeftText, left)).SetUpdate(true).SetId(this);
        Tween.DelayedCall(seconds / 2.0, () => Comps.mSpineCat.SetAnimation(0, "skill")).SetUpdate(true).SetId(this);
        Tween.DelayedCall(seconds, () =>
        {
            isWatched = true;
            LocalDataMgr.Inst.SetInt(SeenKey, Today, true);
            Close();
        }).SetUpdate(true).SetId(this);
    }

    protected override void OnClose()
    {
        Tween.Kill(this);
        Given<Args>()?.OnOver?.Invoke(isWatched);
    }
}
