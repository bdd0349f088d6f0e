namespace Halvost.Rules;

/// <summary>A player's stats worked out from his records alone.</summary>
public static class PlayerStats
{
    /// <param name="now">Unix seconds, for blessings that end.</param>
    /// <param name="guildExp">Of his guild as it is now, null without one. The guild in his records is as old as his last login.</param>
    /// <param name="worn">Levels of the worn pieces. Without it, those in the cells that the board names.</param>
    public static StatsModel Of(S2CServerLogin data, long now, int? guildExp = null, IEnumerable<KeyValuePair<EquipmentType, int>>? worn = null)
    {
        var model = new StatsModel();
        var open = data.SystemUnlockData?.UnlockedSystems ?? [];
        StatsSources.CombineEquipments(model[StatsSystem.CombineEquipments], worn ?? Worn(data.CombineData ?? new()));
        StatsSources.CombineEnhance(model[StatsSystem.CombineEnhance], data.EquipmentEnhanceData ?? new());
        var blessings = data.BattleBlessingData ?? new();
        StatsSources.Blessing(model[StatsSystem.Blessing], blessings, data.ShopData ?? new(), now);
        StatsSources.BlessingRank(model[StatsSystem.BlessingRank], blessings);
        var gear = data.MagicPropsData ?? new();
        StatsSources.MagicWeapons(model[StatsSystem.MagicWeapons], gear);
        StatsSources.MagicArmors(model[StatsSystem.MagicArmors], gear);
        var skills = data.SkillData ?? new();
        StatsSources.Skills(model[StatsSystem.Skills], skills);
        StatsSources.SkillStrategy(model[StatsSystem.SkillStrategy], skills.UsingSkillIds);
        var pets = data.PetData ?? new();
        StatsSources.Pets(model[StatsSystem.Pets], pets);
        StatsSources.PetStrategy(model[StatsSystem.PetStrategy], pets.UsingPetIds);
        StatsSources.Roles(model[StatsSystem.Roles], data.RoleData ?? new());
        StatsSources.PictorialBook(model[StatsSystem.PictorialBook], data.PictorialBookData ?? new());
        StatsSources.Research(model[StatsSystem.Research], data.ReSearchData ?? new(), open);
        StatsSources.Mastery(model[StatsSystem.Mastery], data.MasteryData ?? new());
        StatsSources.Trait(model[StatsSystem.Trait], data.TraitData ?? new(), open);
        var items = data.PropsData?.Props ?? [];
        StatsSources.Relics(model[StatsSystem.Relics], id => Held(items, TableMgr.Tables.TbProps.Get(PropsType.Relic, id)?.Id));
        StatsSources.Outfits(model[StatsSystem.Outfits], id => Held(items, id) > 0);
        StatsSources.Guild(model[StatsSystem.Guild], guildExp);
        return model;
    }

    static int Held(IDictionary<int, string> items, int? id) => id is { } item && items.TryGetValue(item, out var text) && text.Length > 0 ? int.Parse(text, CultureInfo.InvariantCulture) : 0;

    static IEnumerable<KeyValuePair<EquipmentType, int>> Worn(CombineData data)
    {
        foreach (var (type, packet) in data.Packets)
            if (packet.UsingIndex >= 0 && packet.UsingIndex < packet.Cells.Count)
                yield return new((EquipmentType)type, packet.Cells[packet.UsingIndex]);
    }
}
