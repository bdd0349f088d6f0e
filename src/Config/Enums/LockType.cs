namespace Cfg;

public enum LockType
{
    None = 0,
    Ad = 1,
    Pay = 2,
    Package = 3,
}
