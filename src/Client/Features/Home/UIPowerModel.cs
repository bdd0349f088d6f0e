namespace Halvost.UI;

/// <summary>Covers the game while nobody is there, and lets it run on at little cost. Sliding the bomb to the end brings it back.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIPowerModel : UIWindow<UIPowerModelComps>
{
    const int FightingText = 595001;
    const double TextGap = 0.3;

    static readonly string[] _waitTxts = ["", ".", "..", "..."];
    static readonly Vector2[] _geBulinsFlyPos = [new(503, 227), new(-215, 794), new(-432, 179)];

    Node[] _geBulins = [];
    Vector2[] _geBulinsOrgPos = [];
    Tween _timeTween;
    double _txtRefTime;
    int _waitIndex;

    protected override void OnCreate()
    {
        _geBulins = [Comps.mTransgebulin1, Comps.mTransgebulin2, Comps.mTransgebulin3];
        _geBulinsOrgPos = [.. _geBulins.Select(goblin => goblin.LocalPosition)];
        var (slider, touch) = (Comps.mSliderProgress, Comps.mEventTProgress);
        slider.Handle = Comps.mTransSliderHandle;
        slider.interactable = false;
        slider.onValueChanged = Follow;
        // A hand that only brushes the screen moves nothing.
        touch.OnDown = e => slider.interactable = Comps.mTransSliderHandle.Rect.Contains((e.Camera ?? Camera.Main!).ScreenToLocal(e.Position, Comps.mTransSliderHandle));
        touch.OnEndDragged = _ => Release();
        touch.OnUp = _ => Release();
    }

    protected override void OnRefresh()
    {
        Listen<UpdateStageInfoEvent>(e =>
        {
            if (e.StageType == StageType.Main) ShowStage(e.CurrentStageId);
        });
        _timeTween.Kill();
        _timeTween = Tween.DelayedCall(1, ShowTime).SetLoops(-1).SetUpdate(true);
        (_waitIndex, _txtRefTime) = (0, TextGap);
        Tween.Kill(Comps.mSliderProgress);
        Comps.mSliderProgress.Node.SetActive(true);
        Comps.mSliderProgress.interactable = false;
        Comps.mSliderProgress.Value = 0;
        Follow(0);
        Comps.mTransbombPic.LocalScale = default;
        for (var i = 0; i < _geBulins.Length; i++)
        {
            Tween.Kill(_geBulins[i]);
            (_geBulins[i].LocalPosition, _geBulins[i].Rotation) = (_geBulinsOrgPos[i], 0);
        }
        foreach (var goblin in (ReadOnlySpan<FigureGraphic>)[Comps.mSpineGoblin1, Comps.mSpineGoblin2, Comps.mSpineGoblin3]) goblin.SetAnimation(0, "sleep", true);
        Comps.mTmpAuto.Node.SetActive(DataMgr.Inst.IsAutoCombine());
        ShowTime();
        ShowStage(StageService.Inst.StageData.CurMainStageId);
        EcoModeSwitchEvent.SendEventMessage(true);
    }

    protected override void OnUpdate()
    {
        _txtRefTime += Time.UnscaledDeltaTime;
        if (_txtRefTime < TextGap) return;
        _txtRefTime = 0;
        Comps.mTmpState.Write($"{L10nHelper.GetLanguage(FightingText)}{_waitTxts[_waitIndex++ % _waitTxts.Length]}");
    }

    protected override void OnClose()
    {
        _timeTween.Kill();
        foreach (var goblin in _geBulins) Tween.Kill(goblin);
        EcoModeSwitchEvent.SendEventMessage(false);
    }

    /// <summary>What covers it wants to be seen, and so does the battle again.</summary>
    protected override void OnSetVisible(bool visible) => EcoModeSwitchEvent.SendEventMessage(visible);

    void ShowTime() => Comps.mTmpTime.Value = TimeHelper.ConvertFromUnixTimestamp(TimeHelper.GetTimeStamp()).ToString("HH:mm", CultureInfo.InvariantCulture);

    void ShowStage(int id)
    {
        if (TableMgr.Tables.TbMainStage.GetOrDefault(id) is { } stage)
            Comps.mTmpStageTitle.Value = $"{L10nHelper.GetLanguage(stage.Name)} {stage.Chapter}-{stage.Level}";
    }

    /// <summary>The way that is left grows shorter, and the axe comes down.</summary>
    void Follow(float value)
    {
        Comps.mTransWeapon.Rotation = -90 * value;
        Comps.mTransSliderBgImg.Size = new((1 - value) * 473 + 79, 88);
    }

    void Release()
    {
        var slider = Comps.mSliderProgress;
        if (!slider.interactable) return;
        slider.interactable = false;
        if (slider.Value >= 1) Explode();
        else slider.DoValue(0, 0.1).SetUpdate(true);
    }

    void Explode()
    {
        Comps.mSliderProgress.Node.SetActive(false);
        Comps.mTransbombPic.DoScale(1, 0.3).SetEase(Ease.OutBack).SetUpdate(true).OnComplete(() => Comps.mTransbombPic.LocalScale = default);
        for (var i = 0; i < _geBulins.Length; i++)
        {
            var (goblin, isLast) = (_geBulins[i], i == _geBulins.Length - 1);
            goblin.DoRotate(359, 2).SetEase(Ease.Linear).SetDelay(0.1).SetLoops(-1).SetUpdate(true);
            goblin.DoLocalMove(_geBulinsFlyPos[i], 1).SetEase(Ease.Linear).SetDelay(0.1).SetUpdate(true).OnComplete(() =>
            {
                if (isLast) Close();
            });
        }
    }
}
