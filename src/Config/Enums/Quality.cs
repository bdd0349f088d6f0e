namespace Cfg;

public enum Quality
{
    None = 0,
    F = 1,
    E = 2,
    D = 3,
    C = 4,
    B = 5,
    A = 6,
    S = 7,
    SS = 8,
}
