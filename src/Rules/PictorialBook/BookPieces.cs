using Cfg.Illustrated;

namespace Halvost.Rules;

/// <summary>The pieces of a player that the illustrated book lists. An entry rises as far as the lowest piece in it.</summary>
public readonly record struct BookPieces(SkillData Skills, PetData Pets, MagicPropsData Gear)
{
    /// <param name="item">Of the item table.</param>
    /// <returns>0 for one that is not owned.</returns>
    public int LevelOf(int item)
    {
        if (TableMgr.Tables.TbProps.GetOrDefault(item) is not { } piece) return 0;
        var levels = piece.Type switch
        {
            PropsType.Skill => Skills.SkillsLevel,
            PropsType.Pet => Pets.PetsLevel,
            PropsType.Weapon => Gear.WeaponsLevel,
            PropsType.Armor => Gear.ArmorsLevel,
            _ => null,
        };
        return levels is not null && levels.TryGetValue(piece.Index, out var level) ? level : 0;
    }

    /// <summary>The highest level that the entry can have with them.</summary>
    public int Reach(CfgPictorialBook entry)
    {
        var lowest = TableMgr.Tables.TbCommon.Data.PropMaxLevel;
        foreach (var item in entry.Ids) lowest = Math.Min(lowest, LevelOf(item));
        return lowest;
    }
}
