namespace Cfg;

public enum TaskLimitType
{
    None = 0,
    Day = 1,
    Week = 2,
}
