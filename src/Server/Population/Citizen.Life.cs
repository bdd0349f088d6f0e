using System.Numerics;
using Buf;
using Cfg;
using Halvost.Rules;

namespace Halvost.Server;

public sealed partial class Citizen
{
    // Blows that a boss takes from whoever is just strong enough for him.
    const int blows = 25;

    static Tables All => TableMgr.Tables;

    static string MakeName(Random random)
    {
        var names = All.TbName.DataList;
        if (names.Count == 0) return "";
        var (first, last) = (All.TbLocalization.GetOrDefault(names[random.Next(names.Count)].First), All.TbLocalization.GetOrDefault(names[random.Next(names.Count)].Last));
        if (first is null || last is null) return "";
        // They come from everywhere.
        var name = random.Next(10) switch
        {
            < 6 => first.English + last.English,
            < 8 => first.Chinese + last.Chinese,
            _ => first.Korean + last.Korean,
        };
        return NickName.Check(name) ?? last.English;
    }

    S2CServerLogin Live(int stage)
    {
        var player = new Player(world, Uid, 0, ServerId);
        world.Begin(player);
        var (data, random) = (player.Data, Chance("life"));

        var card = data.PlayerData.BaseData;
        card.NickName = Name;
        card.HeadId = Pick(PropsType.Head, random)?.Id ?? card.HeadId;
        if (stage > 20) card.HeadBoxId = Pick(PropsType.HeadBox, random)?.Id ?? 0;
        if (rank < 10) card.TitleId = Pick(PropsType.PlayerTitle, random)?.Id ?? 0;

        var stages = data.StageData;
        (stages.CurMainStageId, stages.MaxPassedStageIds[(int)StageType.Main]) = (Math.Min(stage + 1, Math.Max(1, All.TbMainStage.DataList.Count)), stage);
        stages.MaxPassedStageIds[(int)StageType.Gem] = Math.Min(stage / 5, All.TbGemStage.DataList.Count);
        stages.MaxPassedStageIds[(int)StageType.Coin] = Math.Min(stage / 5, All.TbGoldStage.DataList.Count);
        stages.MaxPassedStageIds[(int)StageType.Relic] = stage / 8;
        data.TileMapData.Row = 1 + stage * (1 + random.Next(4)) / 2;
        foreach (var feature in Registry.Features) feature.Refresh(player);

        Arm(data.CombineData, stage);
        Lead(data, stage, random);
        Own(data, stage, random);
        stages.TraitStageMaxDamage = Bag.Text(stage > 40 ? PlayerStats.Of(data, 0).FinalValue(StatsType.ATK) * 60 : 0);
        return data;
    }

    static Cfg.Global.CfgProps? Pick(PropsType type, Random random) => All.TbProps.OfType(type) is { Count: > 0 } rows ? rows[random.Next(rows.Count)] : null;

    /// <summary>Pieces that just do for the boss of his stage.</summary>
    static void Arm(CombineData data, int stage)
    {
        var boss = All.TbMainStage.GetOrDefault(stage)?.BossStats_Ref?.Stats.Find(s => s.Type == StatsType.HP)?.Value ?? 0;
        int low = 1, high = Math.Max(1, All.TbEquipment.DataList.Select(row => row.Level).DefaultIfEmpty(1).Max());
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (Attack(middle) * blows >= boss) high = middle;
            else low = middle + 1;
        }
        foreach (var (type, packet) in data.Packets)
        {
            if (All.TbEquipment.Get((EquipmentType)type, low) is null) continue;
            (packet.Cells[0], packet.UsingIndex) = (low, 0);
            data.Chests[type].Level = Math.Max(1, low - 4);
        }
    }

    static BigInteger Attack(int level)
    {
        var model = new StatsModel();
        StatsSources.CombineEquipments(model[StatsSystem.CombineEquipments], Enum.GetValues<EquipmentType>()
            .Where(type => All.TbEquipment.Get(type, level) is not null).Select(type => KeyValuePair.Create(type, level)));
        return model.FinalValue(StatsType.ATK);
    }

    static void Lead(S2CServerLogin data, int stage, Random random)
    {
        var leaders = All.TbLeader.DataList;
        if (leaders.Count == 0) return;
        var own = Math.Min(leaders.Count, 1 + stage / 25);
        for (var i = 0; i < own; i++)
            data.RoleData.RolesDetail[leaders[i].Id] = new() { Id = leaders[i].Id, Level = Math.Clamp(stage / 10 - i * 2, 1, Math.Max(1, All.TbCommon.Data.LeaderMaxLevel)) };
        var leader = leaders[random.Next(own)];
        data.RoleData.UsingRoleId = data.PlayerData.BaseData.LeaderId = leader.Id;
        if (leader.Skins.Count > 0 && random.Next(3) == 0 && stage > 60) data.RoleData.RolesDetail[leader.Id].UsingSkin = leader.Skins[random.Next(leader.Skins.Count)];
    }

    /// <summary>Skills, pets and gear: the rarer, the later.</summary>
    static void Own(S2CServerLogin data, int stage, Random random)
    {
        var level = 1 + stage / 20;
        var skills = Share(All.TbSkill.DataList.Where(s => s.Valid).OrderBy(s => s.Rarity).Select(s => s.Id), stage);
        foreach (var id in skills) data.SkillData.SkillsLevel[id] = level;
        Fill(data.SkillData.UsingSkillIds, data.SkillData.SkillSiteCount, skills, random);

        var pets = Share(All.TbPet.DataList.Where(p => p.Valid).OrderBy(p => p.Rarity).Select(p => p.Id), stage);
        foreach (var id in pets) data.PetData.PetsLevel[id] = level;
        Fill(data.PetData.UsingPetIds, data.PetData.PetSiteCount, pets, random);

        var weapons = Share(All.TbWeapon.DataList.Where(w => w.Valid).OrderBy(w => w.Rarity).Select(w => w.Id), stage);
        foreach (var id in weapons) data.MagicPropsData.WeaponsLevel[id] = level;
        data.MagicPropsData.UsingWeaponId = weapons.LastOrDefault();
        var armors = Share(All.TbArmor.DataList.Where(a => a.Valid).OrderBy(a => a.Rarity).Select(a => a.Id), stage);
        foreach (var id in armors) data.MagicPropsData.ArmorsLevel[id] = level;
        data.MagicPropsData.UsingArmorId = armors.LastOrDefault();
    }

    static List<int> Share(IEnumerable<int> all, int stage)
    {
        var rows = all.ToList();
        return rows.GetRange(0, (int)Math.Min(rows.Count, rows.Count * stage / 250.0));
    }

    /// <summary>The best that he has into the open slots, and one or two of his favourites.</summary>
    static void Fill(IList<int> slots, int open, List<int> owned, Random random)
    {
        for (var i = 0; i < Math.Min(open, slots.Count) && owned.Count > i; i++) slots[i] = owned[^(i + 1)];
        if (open > 0 && slots.Count > 0 && owned.Count > open && random.Next(2) == 0) slots[0] = owned[random.Next(owned.Count - open)];
    }
}
