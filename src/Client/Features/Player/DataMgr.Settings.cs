using Halvost.Game.Account;

namespace Halvost.Game;

public sealed partial class DataMgr
{
    const string settingDataKey = "SettingData";
    const int on = 1;

    public bool IsPlayMusic => Data.SettingData.Music == on;
    public bool IsPlaySound => Data.SettingData.Sound == on;
    public bool IsShake => Data.SettingData.Shake == on;

    /// <summary>A screen that saves power comes up when nobody has touched the game for a while.</summary>
    public bool IsPower => Data.SettingData.Power == on;

    public void SetPlayMusic(int value) => Change(s => s.Music = value);
    public void SetPlaySound(int value) => Change(s => s.Sound = value);
    public void SetShake(int value) => Change(s => s.Shake = value);
    public void SetPower(int value) => Change(s => s.Power = value);

    void Change(Action<SettingData> set)
    {
        set(Data.SettingData);
        AccountStore.Save(settingDataKey, Data.SettingData);
        ApplySettings();
    }

    /// <summary>Also the last step of a login: the account's switches hold from the first sound on.</summary>
    void ApplySettings()
    {
        Mute(SoundGroupType.Bgm, !IsPlayMusic);
        Mute(SoundGroupType.UI, !IsPlaySound);
        Mute(SoundGroupType.BattleNormal, !IsPlaySound);
        Mute(SoundGroupType.BattleStress, !IsPlaySound);
        CameraPunchSwitchEvent.SendEventMessage(IsShake);
    }

    static void Mute(SoundGroupType type, bool mute)
    {
        if (Sound.Group(type.ToString()) is { } group) group.Mute = mute;
    }
}
