namespace Cfg;

public enum SkillStrategy
{
    None = 0,
    Sustained = 1,
    Burst = 2,
    Projection = 3,
    Summon = 4,
    Shock = 5,
    Holy = 6,
    Earth = 7,
    Charge = 8,
    Thunder = 9,
    Fire = 10,
    Ice = 11,
    Nature = 12,
    Soul = 13,
    Void = 14,
    Hero = 15,
    Merchant = 16,
    Gods = 17,
}
