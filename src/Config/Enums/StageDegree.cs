namespace Cfg;

public enum StageDegree
{
    Normal = 400001,
    Hard = 400002,
    VeryHard = 400003,
    Hell_I = 400004,
    Hell_II = 400005,
    Hell_III = 400006,
    Inferno_I = 400007,
    Inferno_II = 400008,
    Inferno_III = 400009,
    Cocytus_I = 400010,
}
