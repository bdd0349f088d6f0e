namespace Cfg;

public enum ReceiveType
{
    None = 0,
    Ad = 1,
    Free = 2,
    AdFree = 3,
    Gem = 4,
}
