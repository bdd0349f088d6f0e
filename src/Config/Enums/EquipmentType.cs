namespace Cfg;

public enum EquipmentType
{
    Weapon = 0,
    Shield = 1,
    Necklace = 2,
    Ring = 3,
}
