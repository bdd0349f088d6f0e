namespace Cfg;

public enum PassCardType
{
    None = 0,
    High = 1,
    Plus = 2,
}
