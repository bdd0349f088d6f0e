namespace Cfg;

public enum MarketAbility
{
    PriceRatio = 0,
    CreateCutTime = 1,
    WorkerNum = 2,
    ConsumerNum = 3,
    WorkerMoveSpeed = 4,
}
