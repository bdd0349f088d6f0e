namespace Halvost.UI;

/// <summary>
/// Short messages over everything: a floating line, the change of fight power, and a question. Open from before the
/// login to the end; whoever has something to say sends an event.
/// </summary>
[Window(Constants.UITopOrder)]
public sealed class UITips : UIWindow<UITipsComps>
{
    const float BelowTitle = 72, Edge = 20;
    const double ShowSeconds = 1.5, FadeSeconds = 0.2, Glimpse = 0.2;

    static readonly Color gain = new(0, 1, 0), loss = new(1, 0, 0);

    readonly EventGroup eventGroup = new();
    readonly Queue<ShowConfirmEvent> waiting = [];
    Tween commonTipsTween;
    ShowConfirmEvent? confirm;
    bool isClosing;
    FightPowerChangeEvent? heldPower, shownPower;
    double powerShownAt;
    int powerHolders;

    /// <summary>A question waits for its answer.</summary>
    public bool IsAsking => confirm is not null;

    /// <summary>Only a notice is confirmed by it.</summary>
    public override IReadOnlyList<Button> WaysOut => [Comps.mOBtnConfirmTips];

    protected override void OnCreate()
    {
        eventGroup.AddListener<FightPowerChangeEvent>(ShowPower);
        eventGroup.AddListener<ShowCommonTipsEvent>(ShowLine);
        eventGroup.AddListener<ShowConfirmEvent>(Ask);
        Comps.mOBtnConfirmTips.Gives = false;
        Comps.mOBtnConfirmTips.onClick = OnOBtnConfirmTipsClicked;
        Comps.mBtnConfirmTipsConfirm.onClick = OnBtnConfirmTipsConfirmClicked;
        Comps.mBtnConfirmTipsClose.onClick = OnBtnConfirmTipsCloseClicked;
    }

    /// <summary>A question that nobody can see any more would cover the next opening.</summary>
    protected override void OnClose()
    {
        waiting.Clear();
        ShowNext();
    }

    protected override void OnDestroy() => eventGroup.RemoveAllListener();

    // ---- messages that go by themselves ----

    /// <summary>
    /// A window that tells what has changed the power comes first, also when the change has just been on its way to the
    /// screen. Call the result when it has.
    /// </summary>
    public static Action HoldPower()
    {
        if (UniWindowHelper.GetWindow<UITips>() is not { IsCreated: true } tips) return static () => { };
        tips.powerHolders++;
        if (tips.shownPower is { } early && Time.UnscaledNow - tips.powerShownAt < Glimpse)
        {
            (tips.heldPower, tips.shownPower) = (early, null);
            Tween.Kill(tips.Comps.mGroupTipsPowerChange);
            tips.Comps.mGroupTipsPowerChange.Node.SetActive(false);
        }
        return () =>
        {
            if (--tips.powerHolders > 0 || tips.heldPower is not { } power) return;
            tips.heldPower = null;
            tips.ShowPower(power);
        };
    }

    void ShowPower(FightPowerChangeEvent e)
    {
        if (powerHolders > 0)
        {
            heldPower = e with { DeltaValue = e.DeltaValue + (heldPower?.DeltaValue ?? 0) };
            return;
        }
        // What he owns is still being counted up.
        if (UniWindowHelper.HasWindow<UILogin>()) return;
        (shownPower, powerShownAt) = (e, Time.UnscaledNow);
        var color = e.DeltaValue.Sign < 0 ? loss : gain;
        Comps.mTmpPowerValue.Value = BigIntegerFormatter.AAFormat(e.NewValue);
        Comps.mTmpDeltaPowerValue.Value = BigIntegerFormatter.AAFormat(e.DeltaValue);
        Comps.mTmpDeltaPowerValue.Color = Comps.mImgArrow.Color = color;
        // Red alone is hard to read on the dark plate.
        Comps.mTmpDeltaPowerValue.OutlineColor = e.DeltaValue.Sign < 0 ? Palette.White : Palette.Ink;
        Comps.mImgArrow.Node.LocalScale = new(1, e.DeltaValue.Sign);
        var hasPortrait = UniWindowHelper.GetWindow<UIMain>() is { IsVisible: true };
        (Comps.mRectPowerPlate.AnchoredPosition, Comps.mRectPowerPlate.Width) = (new(hasPortrait ? 82 : 8, -8), hasPortrait ? 238 : 312);
        Tween.Kill(Comps.mTransContent);
        Comps.mTransContent.LocalScale = new(0.8f);
        Comps.mTransContent.DoScale(1, 0.25).SetEase(Ease.OutBack);
        ShowForAWhile(Comps.mGroupTipsPowerChange);
    }

    /// <summary>The newest takes the place of the one before; said again, it only stays longer.</summary>
    void ShowLine(ShowCommonTipsEvent e)
    {
        var isThere = commonTipsTween.IsAlive && Comps.mTmpCommonTips.Value == e.Tips;
        commonTipsTween = ShowForAWhile(Comps.mGroupCommonTips);
        if (isThere) return;
        var plate = Comps.mRectCommonTips;
        Comps.mTmpCommonTips.Value = e.Tips;
        SounndPlayEvent.SendEventMessage(e.IsGoodNews ? SoundType.CommonEnhance : SoundType.CommonTouchDisable);
        Tween.Kill(plate);
        plate.AnchoredPosition = default;
        plate.DoAnchorPosY(400, 0.3);
    }

    static Tween ShowForAWhile(CanvasGroup group)
    {
        Tween.Kill(group);
        group.Node.SetActive(true);
        group.Alpha = 1;
        return group.DoFade(0, FadeSeconds).SetDelay(ShowSeconds).OnComplete(() => group.Node.SetActive(false));
    }

    // ---- the question ----

    /// <summary>One after the other: whoever asked waits for the answer.</summary>
    void Ask(ShowConfirmEvent e)
    {
        waiting.Enqueue(e);
        if (confirm is null) ShowNext();
    }

    void ShowNext()
    {
        isClosing = false;
        Comps.mTransConfirmTips.SetActive(waiting.TryDequeue(out confirm));
        if (confirm is null) return;
        var hasTitle = confirm.Title.Length > 0;
        Comps.mImgConfirmTipsTitle.Node.SetActive(hasTitle);
        Comps.mVGroupConfirmTipsPanel.PaddingTop = hasTitle ? BelowTitle : Edge;
        Comps.mTmpConfirmTipsTitle.Value = confirm.Title;
        Comps.mTmpConfirmTips.Value = confirm.Tips;
        Comps.mTmpConfirmTips.Align = confirm.MiddleOrLeft ? TextAlign.Center : TextAlign.Left;
        Comps.mBtnConfirmTipsClose.Node.SetActive(confirm.ShowClose);
        SpriteLoadHelper.LoadSprite(Comps.mImgConfirmTipsConfirm, confirm.Spends ? "kit/button-gold" : "kit/button-green");
        var panel = Comps.mDAnimConfirmTipsPanel;
        panel.OnStepComplete = null;
        panel.Node.LocalScale = new(1);
        panel.Restart();
    }

    void OnOBtnConfirmTipsClicked()
    {
        if (confirm is { MaskIsConfirm: true }) OnBtnConfirmTipsConfirmClicked();
    }

    void OnBtnConfirmTipsConfirmClicked() => Shrink(CloseConfirmTips);
    void OnBtnConfirmTipsCloseClicked() => Shrink(HideConfirmTips);

    /// <summary>The first answer counts.</summary>
    void Shrink(Action then)
    {
        if (confirm is null || isClosing) return;
        isClosing = true;
        Comps.mDAnimConfirmTipsPanel.OnStepComplete = then;
        Comps.mDAnimConfirmTipsPanel.PlayBackwards();
    }

    void CloseConfirmTips()
    {
        var answered = confirm?.OnConfirm;
        ShowNext();
        answered?.Invoke();
    }

    void HideConfirmTips() => ShowNext();
}
