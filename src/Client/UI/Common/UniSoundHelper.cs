namespace Halvost.UI;

/// <summary>The sounds of the sound table. Most code asks for one by <c>SounndPlayEvent</c>.</summary>
public static class UniSoundHelper
{
    /// <summary>The four groups and how many of their sounds play at once.</summary>
    public static void InitGroups()
    {
        // A new piece of music comes up while the old one dies away.
        Sound.AddGroup(nameof(SoundGroupType.Bgm), 1).Crossfade = 0.8f;
        Sound.AddGroup(nameof(SoundGroupType.UI), 10);
        Sound.AddGroup(nameof(SoundGroupType.BattleNormal), 10).Variation = 0.05f;
        Sound.AddGroup(nameof(SoundGroupType.BattleStress), 10).Variation = 0.03f;
    }

    public static SoundGroup GroupOf(SoundGroupType group) =>
        Sound.Group(group.ToString()) ?? throw new InvalidOperationException("The sound groups are not there yet");

    /// <summary>Its serial number, at once; 0 when nothing plays.</summary>
    /// <param name="onOver">True when the sound has ended by itself.</param>
    public static int PlaySound(SoundType soundType, int priority, bool loop, Action<bool>? onOver = null, float pitch = 1, float volume = 1)
    {
        if (soundType == SoundType.None) return 0;
        var row = TableMgr.Tables.TbSound.Get(soundType);
        return Sound.Play(row.Path, GroupOf(row.Group), priority, row.Volume * volume, loop, onOver: onOver, pitch: pitch);
    }

    /// <summary>The sound that a great moment has to itself, by name. Nothing is heard before the groups are there.</summary>
    public static void PlayMoment(string name, SoundGroupType group = SoundGroupType.UI)
    {
        if (Sound.Group(group.ToString()) is { } found) Sound.Play(name, found, 256);
    }

    public static void StopSound(int serialId) => Sound.Stop(serialId, 0.05f);
}
