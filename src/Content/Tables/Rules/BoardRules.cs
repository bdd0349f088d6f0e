using Cfg.Equipment;

namespace Halvost.Content.Tables;

/// <summary>The merge board, enhancement and magic gear.</summary>
sealed class BoardRules : TableRules
{
    const int TopLevel = 35, Cells = 15, Places = 6;

    protected override void Check()
    {
        var chests = Tables.TbEquipmentChestUpgrade.DataList;
        ExpectNumbered(chests, chest => chest.Level);
        Expect(chests is [.., { Exp: int.MaxValue }], "TbEquipmentChestUpgrade", "the last level's Exp must be out of reach: there is no level after it");
        foreach (var type in Enum.GetValues<EquipmentType>())
        {
            var pieces = Tables.TbEquipment.DataList.Where(p => p.Type == type).ToList();
            ExpectNumbered(pieces, piece => piece.Level);
            Expect(pieces.Count == TopLevel, "TbEquipment", $"{type} needs {TopLevel} levels, as many as there are pictures");
            for (var i = 1; i < pieces.Count; i++)
                Expect(pieces[i].Rarity >= pieces[i - 1].Rarity, pieces[i], "is less rare than the level before");
            foreach (var chest in chests)
                Expect(Tables.TbEquipmentChestCost.Get(type, chest.Level) is not null, "TbEquipmentChestCost", $"{type} has no price for chest level {chest.Level}");
            for (var cell = 1; cell <= Cells; cell++)
                Expect(Tables.TbEquipmentCombineGridUnlock.Get(type, cell) is not null, "TbEquipmentCombineGridUnlock", $"{type} has no price for cell {cell}");
            Expect(Tables.TbEquipmentEnhance.GetOrDefault(type) is not null, "TbEquipmentEnhance", $"{type} has no row");
        }

        foreach (var piece in Tables.TbEquipment.DataList)
        {
            Expect(piece.Icon == piece.Level, piece, "Icon must be the level: those pictures are loaded at the start");
            Expect(piece.Stats.Count is > 0 and <= 3, piece, "1 to 3 stats can be shown");
        }

        foreach (var cell in Tables.TbEquipmentCombineGridUnlock.DataList)
            Expect(cell.Pos is >= 1 and <= Cells, cell, $"the board has {Cells} cells");
        foreach (var row in Tables.TbEquipmentEnhance.DataList)
            CheckPlaces(row);

        foreach (var weapon in Tables.TbWeapon.DataList)
            Expect(Tables.TbSkill.GetOrDefault(weapon.SkillId)?.Type == SkillType.Weapon, weapon, "needs a skill of the type Weapon");
        foreach (var armor in Tables.TbArmor.DataList)
            Expect(Tables.TbSkill.GetOrDefault(armor.SkillId)?.Type == SkillType.Shield, armor, "needs a skill of the type Shield");
        foreach (var rarity in Enum.GetValues<RarityType>().Skip(1))
            Expect(Tables.TbWeapon.DataList.Exists(w => w.Rarity == rarity) && Tables.TbArmor.DataList.Exists(a => a.Rarity == rarity), "TbWeapon, TbArmor", $"a summon can bring {rarity}, but nothing has it");
    }

    void CheckPlaces(CfgEquipmentEnhance row)
    {
        Expect(row.Names.Count == Places && row.UnlockLevels.Count == Places && row.BreakCost.Count == Places && row.Icons.Count == Places, row, $"every list needs {Places} places");
        Expect(row.Stats.Count > 0 && row.Stats.TrueForAll(level => level.Count == Places), row, $"every level needs {Places} places");
        Expect(row.BreakCost.TrueForAll(breaks => breaks.Count > 0), row, "every place needs a price for a breakthrough");
        Expect(row.BreakCost.TrueForAll(breaks => breaks.Values.All(b => b.EquipLevel <= TopLevel)), row, $"a breakthrough asks for a piece above level {TopLevel}");
    }
}
