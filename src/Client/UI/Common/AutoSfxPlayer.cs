namespace Halvost.UI;

/// <summary>Plays sounds whenever its node is shown, each after its own delay.</summary>
public sealed class AutoSfxPlayer : Component, IUpdated
{
    /// <param name="DelayTime">Seconds at the battle's speed.</param>
    public readonly record struct SfxPlayerSetting(SoundType SoundType, double DelayTime = 0);

    bool played;

    public List<SfxPlayerSetting> Settings { get; set; } = [];

    protected override void OnEnable() => played = false;

    public void Update()
    {
        if (played) return;
        played = true;
        var speed = BattleMgr.Exists ? BattleMgr.Inst.GetBattleTimeScale() : 1;
        foreach (var (sound, delay) in Settings)
            if (delay <= 0) SounndPlayEvent.SendEventMessage(sound);
            else Tween.DelayedCall(delay, () => SounndPlayEvent.SendEventMessage(sound)).SetUpdate(unscaled: true).SetTimeScale(speed);
    }
}
