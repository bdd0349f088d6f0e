namespace Halvost.UI;

/// <summary>What is left of a great enemy: the bar falls at once, its shadow follows, and it lights up when he is replaced.</summary>
public readonly struct LifeBar(Slider bar, Slider trail, Image light)
{
    const double Seconds = 0.2;

    /// <summary>Somebody new, who has so much left.</summary>
    public void Begin(float ratio)
    {
        Jump(ratio);
        Tween.Kill(light);
        light.Color = light.Color.WithAlpha(0);
    }

    public void Move(float ratio)
    {
        if (ratio > bar.Value) Jump(ratio);
        bar.DoValue(ratio, Seconds).SetEase(Ease.Linear).SetUpdate(true);
        trail.DoValue(ratio, Seconds).SetDelay(Seconds).SetEase(Ease.Linear).SetUpdate(true);
    }

    /// <summary>The next one has taken the place of the one that fell; the next blow shows him.</summary>
    public void Flash()
    {
        Tween.Kill(light);
        light.Color = Color.White;
        light.DoFade(0, Seconds).SetDelay(Seconds).SetEase(Ease.Linear);
    }

    void Jump(float ratio)
    {
        Tween.Kill(bar);
        Tween.Kill(trail);
        bar.Value = trail.Value = ratio;
    }
}
