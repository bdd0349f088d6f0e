namespace Cfg;

public enum SoundGroupType
{
    Bgm = 0,
    UI = 1,
    BattleNormal = 2,
    BattleStress = 3,
}
