using Buf;
using Cfg;
using Cfg.Illustrated;

namespace Halvost.Rules;

/// <summary>An entry of the illustrated book rises when every piece in it is above the entry's own level.</summary>
public static class BookPieces
{
    public static bool AreAbove(CfgPictorialBook entry, int level, SkillData skills, PetData pets, MagicPropsData gear)
    {
        foreach (var id in entry.Ids)
        {
            if (TableMgr.Tables.TbProps.GetOrDefault(id) is not { } piece) return false;
            var levels = piece.Type switch
            {
                PropsType.Skill => skills.SkillsLevel,
                PropsType.Pet => pets.PetsLevel,
                PropsType.Weapon => gear.WeaponsLevel,
                PropsType.Armor => gear.ArmorsLevel,
                _ => null,
            };
            if (levels is null || !levels.TryGetValue(piece.Index, out var own) || own <= level) return false;
        }
        return true;
    }
}
