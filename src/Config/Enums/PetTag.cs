namespace Cfg;

public enum PetTag
{
    None = 0,
    Slime = 134002,
    Dryad = 134003,
    Golem = 134004,
    Chocobo = 134005,
    Bat = 134006,
    Boar = 134007,
    DragonEgg = 134008,
    Wolf = 134009,
    Dragon = 134010,
    Ghost = 134011,
    FlyHorse = 134012,
    Bakebike = 134013,
}
