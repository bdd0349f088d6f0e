namespace Halvost.UI;

/// <summary>
/// The game's button. It counts clicks and raises them in its own step, so that quick taps can merge into one; held
/// down, it can repeat; it gives way when pressed and has sounds.
/// </summary>
public sealed class UIButtonSuper : Button, IUpdated, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, ISubmit
{
    const int NoFinger = int.MinValue;

    // ---- settings ----

    public List<ButtonSoundCell> m_ButtonUISounds = [new()];
    public bool m_CanClick { get; set; } = true;
    public bool m_ClickAnim { get; set; } = true;

    /// <summary>Clicks wait for the interval and merge into one.</summary>
    public bool m_CanDoubleClick { get; set; }
    public float m_DoubleClickIntervalTime { get; set; } = 0.1f;

    /// <summary>Each click takes back what the last one did.</summary>
    public bool IsSwitch { get; set; }

    public bool m_CanLongPress { get; set; }
    public bool m_ResponseOnceByPress { get; set; }

    /// <summary>Seconds of holding before the first <see cref="onPress"/>, and between the next ones.</summary>
    public float m_LongPressDurationTime { get; set; } = 0.3f;
    public float m_LongPressIntervalTime { get; set; } = 0.05f;

    public Action? onDoubleClick, onPress, onUp;

    // ---- state ----

    bool isDown, isPress, isDownExit;
    double downTimer, pressTime, clickIntervalTime;
    int fingerId = NoFinger, clickTimes;
    Tween clickTween;

    public bool IsDraging => fingerId != NoFinger;
    public int FingerId => fingerId;
    public bool IsDown => isDown;
    public bool IsPress => isPress;
    public double PressTime => pressTime;
    public bool IsDownExit => isDownExit;

    // ---- pointer ----

    void IPointerEnter.OnPointerEnter(PointerEvent e)
    {
        if (CanInteract) PlayButtonSound(ButtonSoundType.Enter);
    }

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (!CanInteract || e.Id < -1 || IsDraging) return;
        fingerId = e.Id;
        isDownExit = false;
        isDown = true;
        pressTime = downTimer = 0;
        PlayDownAnim();
        PlayButtonSound(ButtonSoundType.Down);
    }

    void IPointerUp.OnPointerUp(PointerEvent e)
    {
        if (!CanInteract || fingerId != e.Id) return;
        fingerId = NoFinger;
        isDown = isPress = false;
        isDownExit = true;
        onUp?.Invoke();
        PlayUpAnim();
        PlayButtonSound(ButtonSoundType.Up);
    }

    void IPointerExit.OnPointerExit(PointerEvent e)
    {
        if (!CanInteract || fingerId != e.Id) return;
        isPress = false;
        isDownExit = true;
        PlayButtonSound(ButtonSoundType.Exit);
    }

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (!CanInteract) return;
        if (isPress) isPress = false;
        else clickTimes++;
        if (IsSwitch) Node.Renew();
        PlayButtonSound(ButtonSoundType.Click);
    }

    void ISubmit.OnSubmit() { }

    // ---- each frame ----

    public void Update()
    {
        if (!isDown && !isPress && clickTimes == 0) return;
        if (!CanInteract)
        {
            if (isDown)
            {
                isDown = false;
                fingerId = NoFinger;
                PlayUpAnim();
            }
            if (isPress)
            {
                isPress = false;
                downTimer = 0;
            }
            return;
        }
        if (isDown && !isDownExit)
        {
            if (!m_CanLongPress || m_ResponseOnceByPress && isPress) return;
            pressTime += Time.DeltaTime;
            downTimer += Time.DeltaTime;
            if (downTimer > (isPress ? m_LongPressIntervalTime : m_LongPressDurationTime))
            {
                PlayDownAnim();
                isPress = true;
                downTimer = 0;
                onPress?.Invoke();
            }
        }
        if (clickTimes < 1) return;
        if (!m_CanLongPress && !m_CanDoubleClick && m_CanClick)
        {
            clickTimes = 0;
            onClick?.Invoke();
            return;
        }
        clickIntervalTime += Time.DeltaTime;
        if (clickIntervalTime < m_DoubleClickIntervalTime) return;
        clickIntervalTime = 0;
        clickTimes = 0;
        if (m_CanClick) onClick?.Invoke();
    }

    /// <summary>The colour of a button says what it does: while it can't, it is grey. All else darkens.</summary>
    protected override void Darken(bool isDark)
    {
        const string coloured = "kit/button-", small = "-small";
        if (Node.Get<Image>() is not { Sprite.Name: { } name } image || !name.StartsWith(coloured, StringComparison.Ordinal)) base.Darken(isDark);
        else image.OverrideSprite = isDark ? SpriteLoadHelper.Find($"{coloured}gray{(name.EndsWith(small, StringComparison.Ordinal) ? small : "")}") : null;
    }

    // A copy of a button that is being pressed is not pressed.
    protected override void OnCreate()
    {
        base.OnCreate();
        clickTween = default;
        fingerId = NoFinger;
        ResetState();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // All the way down, no tween runs that could be ended.
        if (isDown) PlayUpAnim();
        isDown = isPress = isDownExit = false;
        fingerId = NoFinger;
        // A click that nobody heard must not come when the window opens again.
        clickTimes = 0;
        clickIntervalTime = 0;
        if (!clickTween.IsAlive) return;
        clickTween.Kill();
        Node.LocalScale = System.Numerics.Vector2.One;
    }

    public void ResetState()
    {
        isDown = isPress = isDownExit = false;
        pressTime = downTimer = clickIntervalTime = 0;
        clickTimes = 0;
    }

    // ---- look and sound ----

    public ButtonSoundCell? GetButtonSound(ButtonSoundType type)
    {
        foreach (var cell in m_ButtonUISounds)
            if (cell.ButtonSoundType == type) return cell;
        return null;
    }

    public void PlayButtonSound(ButtonSoundType type)
    {
        if (GetButtonSound(type) is { } cell) ButtongSoundPlayEvent.SendEventMessage(cell.UISoundType);
    }

    public void PlayDownAnim()
    {
        if (!m_ClickAnim) return;
        clickTween.Kill();
        Node.LocalScale = System.Numerics.Vector2.One;
        clickTween = Node.DoScale(0.9f, 0.2).SetEase(Ease.OutQuart);
    }

    public void PlayUpAnim()
    {
        if (!m_ClickAnim) return;
        clickTween.Kill();
        clickTween = Node.DoScale(1, 0.5).SetEase(Ease.OutElastic);
    }
}
