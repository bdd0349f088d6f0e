namespace Cfg;

public enum RollType
{
    None = 0,
    AlreadyGot = 1,
    Drop = 2,
    DropRand = 3,
}
