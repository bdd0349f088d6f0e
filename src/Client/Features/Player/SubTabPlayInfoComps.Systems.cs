using Cfg.Strategy;

namespace Halvost.UI;

// Skills, pets and magic gear in use, the families that they make up, and traits. What has no cell is left out.
public sealed partial class SubTabPlayInfoComps
{
    const int FamiliesText = 5019007, GearText = 5019010;

    void RefreshSystemEquips(S2CGetPlayerInfo record)
    {
        var tables = TableMgr.Tables;
        var (skills, pets, gear) = (mInfoSystemCompsSystemList[0], mInfoSystemCompsSystemList[1], mInfoSystemCompsSystemList[2]);
        (skills.mTmpName.Value, pets.mTmpName.Value, gear.mTmpName.Value) =
            (SystemUnLockMgr.Inst.GetSystemName(SystemUnLockType.Skill), SystemUnLockMgr.Inst.GetSystemName(SystemUnLockType.Pet), L10nHelper.Text(GearText));
        skills.Show(record.SkillIds.Where(s => s.Key > 0).Select(s => tables.TbSkill.GetOrDefault(s.Key) is { } row
            ? new InUse(row.Rarity, row.IconPath, s.Value, () => UniWindowHelper.OpenWindowAsync(new UISkillInfo.Args(row))) : null));
        pets.Show(record.PetIds.Where(p => p.Key > 0).Select(p => tables.TbPet.GetOrDefault(p.Key) is { } row
            ? new InUse(row.Rarity, row.IconPath, p.Value, () => UniWindowHelper.OpenWindowAsync(new UIPetInfo.Args(row))) : null));
        gear.Show(
            record.ArmorId.Take(1).Select(a => tables.TbArmor.GetOrDefault(a.Key) is { } row
                ? new InUse(row.Rarity, row.IconPath, a.Value, () => UniWindowHelper.OpenWindowAsync(new UIEquipmentInfo.Args(row))) : null)
            .Concat(record.WeaponId.Take(1).Select(w => tables.TbWeapon.GetOrDefault(w.Key) is { } row
                ? new InUse(row.Rarity, row.IconPath, w.Value, () => UniWindowHelper.OpenWindowAsync(new UIEquipmentInfo.Args(row))) : null)));

        ShowFamilies(0, DataMgr.Inst.Skills, RarityType.Legendary, record.SkillIds,
            DataMgr.Inst.GetSkillsStrategy(record.SkillIds.Keys).Select(f => ((IFamily?)tables.TbSkillStrategy.GetOrDefault(f.Key), f.Value)));
        ShowFamilies(1, DataMgr.Inst.Pets, RarityType.Uncommon, record.PetIds,
            DataMgr.Inst.GetPetsStrategy(record.PetIds.Keys).Select(f => ((IFamily?)tables.TbPetStrategy.GetOrDefault(f.Key), f.Value)));
        RefreshTraits(record.TraitData ?? new());
    }

    void ShowFamilies(int row, Loadout kind, RarityType frame, MapField<int, int> used, IEnumerable<(IFamily? Family, int Points)> families)
    {
        var line = mSystemWithCellsCompsStrategyList[row];
        line.mTmpName.Value = L10nHelper.Text(FamiliesText + row);
        var known = families.Where(f => f.Family is not null).ToList();
        for (var i = 0; i < line.mSystemWithCellCompsCeilList.Count; i++)
        {
            var cell = line.mSystemWithCellCompsCeilList[i];
            SpriteLoadHelper.LoadStrategyRarity(cell.mImgRarity, frame);
            cell.mImgRarity.Color = Color.White with { A = i < known.Count ? 1 : 0.25f };
            (cell.mBtnRarity.ShowsDisabled, cell.mBtnRarity.interactable) = (false, i < known.Count);
            cell.mImgIcon.Node.SetActive(i < known.Count);
            cell.mTmpNum.Value = "";
            if (i >= known.Count) continue;
            var (family, points) = (known[i].Family!, known[i].Points);
            SpriteLoadHelper.LoadSprite(cell.mImgIcon, family.IconPath);
            cell.mTmpNum.Value = $"{points}/{family.Effects.Count}";
            cell.mBtnRarity.onClick = () => this.ShowFamily(cell.mImgIcon, family, points, kind, used.ContainsKey);
        }
    }

    void RefreshTraits(TraitData traits)
    {
        ReadOnlySpan<PropsType> flowers = [PropsType.FlowerUncommon, PropsType.FlowerEpic, PropsType.FlowerMythic];
        for (var i = 0; i < mSystemTraitCellsCompsTraitList.Count; i++)
        {
            var (line, entries) = (mSystemTraitCellsCompsTraitList[i], traits.Info.GetValueOrDefault((int)flowers[i])?.EntryInfo);
            if (TableMgr.Tables.TbProps.Get(flowers[i], 0) is { } flower)
            {
                SpriteLoadHelper.LoadSprite(line.mImgFlower, flower.Icon);
                line.mTmpName.Value = L10nHelper.Text(flower.Name);
            }
            for (var j = 0; j < line.mSystemTraitCellCompsCeilList.Count; j++)
                line.mSystemTraitCellCompsCeilList[j].Show(j < entries?.Count ? entries[j] : null);
        }
    }
}

/// <summary>One thing that a player has in use.</summary>
sealed record InUse(RarityType Rarity, string Icon, int Level, Action Open);

public sealed partial class InfoSystemComps
{
    internal void Show(IEnumerable<InUse?> things)
    {
        var known = things.OfType<InUse>().ToList();
        mTmpNone.Node.SetActive(known.Count == 0);
        for (var i = 0; i < mInfoEquipedCompsCeilList.Count; i++)
        {
            var cell = mInfoEquipedCompsCeilList[i];
            cell.Root.SetActive(i < known.Count);
            if (i >= known.Count) continue;
            SpriteLoadHelper.LoadRarityBg(cell.mImgRarity, known[i].Rarity);
            SpriteLoadHelper.LoadSprite(cell.mImgIcon, known[i].Icon);
            cell.mTmpLevel.Value = Amounts.Level(known[i].Level);
            cell.mBtnInfo.onClick = known[i].Open;
        }
    }
}

public sealed partial class SystemTraitCellComps
{
    public void Show(TraitEntry? entry)
    {
        var row = entry is null ? null : TableMgr.Tables.TbTraitEntry.GetOrDefault(entry.Id);
        foreach (var image in (ReadOnlySpan<Image>)[mImgBg, mImgIcon, mImgGrade]) image.Node.SetActive(row is not null);
        if (row is null || entry is null) return;
        SpriteLoadHelper.LoadSprite(mImgBg, row.BgPath);
        SpriteLoadHelper.LoadSprite(mImgIcon, TableMgr.Tables.TbStats.Get(row.StatsType).Icon);
        SpriteLoadHelper.LoadGrade(mImgGrade, row.QualityInterval[Math.Clamp(entry.QualifyIndex, 0, row.QualityInterval.Count - 1)].Quality);
    }
}
