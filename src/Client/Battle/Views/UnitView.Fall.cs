namespace Halvost.Battle;

// Whoever is slain has left the battle at once; only his picture stays to fall and fade.
public sealed partial class UnitView
{
    const double fallSeconds = 0.55, bossFallSeconds = 0.95, fadeShare = 0.35;

    double fallen = -1, falls, fallSpeed;
    Action? onFallen;

    /// <param name="onOver">Called when nothing is to be seen any more. Without it he stays where he lies.</param>
    /// <param name="speed">Of his own, beside that of his battle.</param>
    public void Fall(Action? onOver, double speed = 1)
    {
        falls = Unit is Enemy { IsBoss: true } ? bossFallSeconds : fallSeconds;
        (fallen, onFallen) = (0, onOver);
        eventGroup.Clear();
        hud?.Node.SetActive(false);
        Figure.ClearTracks();
        // A battle that ends meanwhile does not hold him up.
        SetAnimTimeScale(fallSpeed = speed * Unit.ServiceMgr.GetService<IBattleDataHelper>().TimeScale);
        if (Figure.SetAnimation(0, "die") is { } die) die.Speed = die.Duration / (falls * (1 - fadeShare));
        (flash, Figure.FillColor) = (flashSeconds, Color.White);
    }

    /// <summary>Down for a moment, and up again.</summary>
    public void GetUp()
    {
        var body = Figure.Node;
        Tween.Kill(body);
        body.LocalScale = new(1.2f, 0.45f);
        body.DoScale(1, 0.45).SetDelay(0.15).SetEase(Ease.OutBack);
    }

    /// <summary>His battle is over before he lies there.</summary>
    void StopFall() => (fallen, onFallen, shadow.Color) = (-1, null, Color.White);

    void UpdateFall()
    {
        fallen += Time.DeltaTime * fallSpeed;
        if (onFallen is null) return;
        var left = (float)Math.Clamp((falls - fallen) / (falls * fadeShare), 0, 1);
        Figure.Color = shadow.Color = Color.White.WithAlpha(left);
        if (fallen < falls) return;
        fallen = -1;
        onFallen?.Invoke();
    }
}
