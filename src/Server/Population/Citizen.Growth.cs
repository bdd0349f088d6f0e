using Cfg.Mastery;

namespace Halvost.Server;

// What he has made of his days: by the rules of a real player, and with no more than such a player earns (docs/economy.md).
public sealed partial class Citizen
{
    // What a day brings.
    const double crystals = 1200, ore = 4400, relicCoins = 2200, scrolls = 15, gemsForLeaders = 500, researches = 8, enhancing = 45 * 0.95;
    static readonly double[] flowers = [275, 18, 1];

    static double Tears(double days) => 70 * Math.Min(7, days) + 13 * Math.Max(0, days - 7);

    /// <summary>After the second month a day brings more crystals: later bosses give more.</summary>
    static double Crystals(double days) => crystals * (days + 0.7 * Math.Max(0, days - 60));

    /// <summary>Days of a player who pays nothing that his things are worth. Who has come further than others in the same time has played or paid more.</summary>
    double Worth(int stage, long time)
    {
        const double best = 1.5;
        var days = Math.Max(0.2, world.DayOf(ServerId, time) - joined);
        return Math.Min(ServerPace.DaysTo(stage / (double)Math.Max(1, All.TbMainStage.DataList.Count)), best * days * Math.Min(1, Ability));
    }

    /// <summary>Arms a real player with what he himself would have at that stage, so that what lies there can be tried.</summary>
    internal void Arm(Player player, int stage)
    {
        foreach (var feature in Registry.Features) feature.Refresh(player);
        const double longest = 365;
        Grow(player.Data, Math.Min(longest, ServerPace.DaysTo(stage / (double)All.TbMainStage.DataList.Count)));
        foreach (var (type, packet) in player.Data.CombineData.Packets) player.Own.Worn[type] = packet.Cells[packet.UsingIndex];
    }

    void Grow(S2CServerLogin data, double days)
    {
        Arm(data, days);
        Collect(data, days);
        var (points, stars) = Lead(data, days);
        Master(data, isPromotion: false, points);
        Master(data, isPromotion: true, stars);
        Research(data, days);
        GiveFlowers(data, days);
        Unearth(data, days);
        if (IsOpen(data, SystemUnLockType.BattleBlessings))
            foreach (var blessing in data.BattleBlessingData.BuffData.Values) blessing.TotalCnt = (int)days;
    }

    static bool IsOpen(S2CServerLogin data, SystemUnLockType system) => !Unlocking.IsLocked(system, data.SystemUnlockData.UnlockedSystems);

    // ---- the board ----

    /// <summary>Most levels of his pieces come on the first day. After it each takes a quarter longer than all before it.</summary>
    static void Arm(S2CServerLogin data, double days)
    {
        const double start = 4, firstDay = 16, longer = 1.25;
        var top = Math.Max(1, All.TbEquipment.TopLevel);
        var best = days < 1 ? start + (firstDay - start) * days : firstDay + Math.Log(days) / Math.Log(longer);
        foreach (var (type, packet) in data.CombineData.Packets)
        {
            // The others begin later than the weapon, and have caught up after a day.
            var level = (int)Math.Clamp(best - (type == 0 ? 0 : 2 * Math.Max(0, 1 - days)), 1, top);
            if (All.TbEquipment.Get((EquipmentType)type, level) is null) continue;
            (packet.Cells[0], packet.UsingIndex) = (level, 0);
            data.CombineData.Chests[type].Level = Math.Max(1, level - 4);
            if (IsOpen(data, SystemUnLockType.EquipmentEnhance) && All.TbEquipmentEnhance.GetOrDefault((EquipmentType)type) is { } row) Enhance(data, row, level, days);
        }
    }

    /// <summary>Each place as far as he can spare the gold, and through its breaks while the scrolls last.</summary>
    static void Enhance(S2CServerLogin data, Cfg.Equipment.CfgEquipmentEnhance row, int worn, double days)
    {
        var places = new EnhanceData { Levels = { new int[row.Names.Count] }, BreakNums = { new int[row.Names.Count] } };
        data.EquipmentEnhanceData.TypeEnhanceData[(int)row.EquipmentType] = places;
        // Earlier gold was worth much less. Of what a place has cost, a quarter went into its last level.
        const int recent = 3, kinds = 4, last = 4;
        var price = new BigInteger((double)IdleIncome.HourGold(data.StageData) * enhancing * Math.Min(recent, days) / (kinds * row.Names.Count * last));
        var left = (BigInteger)(scrolls * days);
        for (var place = 0; place < row.Names.Count && worn >= row.UnlockLevels[place]; place++)
        {
            var level = 0;
            for (; level < row.Stats.Count && row.Stats[level][place].Cost <= price; level++)
            {
                if (Enhancing.NextBreak(row, place, places.BreakNums[place]) != level) continue;
                var toll = row.BreakCost[place][level];
                if (worn < toll.EquipLevel || left < toll.Cost.Num) break;
                left -= toll.Cost.Num;
                places.BreakNums[place]++;
            }
            places.Levels[place] = level;
        }
    }

    // ---- skills, pets, gear, and the book of them ----

    /// <summary>The rarer, the later, and the fewer copies of it.</summary>
    void Collect(S2CServerLogin data, double days)
    {
        var (skills, pets, gear) = (data.SkillData, data.PetData, data.MagicPropsData);
        if (IsOpen(data, SystemUnLockType.Skill)) Draw(skills.SkillsLevel, All.TbSkill.DataList.Where(s => s.Valid).OrderBy(s => s.Rarity).Select(s => s.Id), days);
        if (IsOpen(data, SystemUnLockType.Pet)) Draw(pets.PetsLevel, All.TbPet.DataList.Where(p => p.Valid).OrderBy(p => p.Rarity).Select(p => p.Id), days);
        if (IsOpen(data, SystemUnLockType.Weapon)) gear.UsingWeaponId = Draw(gear.WeaponsLevel, All.TbWeapon.DataList.Where(w => w.Valid).OrderBy(w => w.Rarity).Select(w => w.Id), days);
        if (IsOpen(data, SystemUnLockType.Armor)) gear.UsingArmorId = Draw(gear.ArmorsLevel, All.TbArmor.DataList.Where(a => a.Valid).OrderBy(a => a.Rarity).Select(a => a.Id), days);
        Fill(skills.UsingSkillIds, skills.SkillSiteCount, [.. skills.SkillsLevel.Keys], Chance("skills"));
        Fill(pets.UsingPetIds, pets.PetSiteCount, [.. pets.PetsLevel.Keys], Chance("pets"));

        if (!IsOpen(data, SystemUnLockType.Atlas)) return;
        var pieces = new BookPieces(skills, pets, gear);
        foreach (var entry in All.TbPictorialBook.DataList)
            if (entry.LockCfg.LockType == LockType.None && pieces.Reach(entry) is > 0 and var level) data.PictorialBookData.PictorialBookLevels[entry.Id] = level;
    }

    /// <summary>The rarest that he has; 0 for none.</summary>
    static int Draw(IDictionary<int, int> levels, IEnumerable<int> all, double days)
    {
        var ids = all.ToList();
        // Half of all on the first day, two thirds after a month; on the average they have level 7 then, and 20. In the next five months these grow to 46.
        var months = Math.Max(1, days / 30);
        var share = 0.5 * Math.Min(1, Math.Sqrt(days)) + 0.045 * Math.Log(Math.Max(1, days)) + 0.06 * Math.Log(months);
        var (count, mean) = ((int)Math.Min(ids.Count, Math.Ceiling(ids.Count * share)), 7 * Math.Pow(days, 0.31) * Math.Pow(months, 0.15));
        for (var i = 0; i < count; i++) levels[ids[i]] = Math.Max(1, (int)(2 * mean * (1 - (i + 0.5) / count)));
        return count > 0 ? ids[count - 1] : 0;
    }

    /// <summary>The best that he has into the open slots, and one or two of his favourites.</summary>
    static void Fill(IList<int> slots, int open, List<int> owned, Random random)
    {
        for (var i = 0; i < Math.Min(open, slots.Count) && owned.Count > i; i++) slots[i] = owned[^(i + 1)];
        if (open > 0 && slots.Count > 0 && owned.Count > open && random.Next(2) == 0) slots[0] = owned[random.Next(owned.Count - open)];
    }

    // ---- leaders and mastery ----

    /// <summary>His own first, the others when they are much cheaper. Tells the points that their levels and stars have brought.</summary>
    (int Levels, int Stars) Lead(S2CServerLogin data, double days)
    {
        var (roles, gems, common) = (data.RoleData.RolesDetail, gemsForLeaders * days, All.TbCommon.Data);
        foreach (var leader in All.TbLeader.DataList)
        {
            // Who is not sold comes as a present that not everybody gets.
            var isOwned = roles.Count == 0 || (leader.UnlockGem > 0 && !TimedTasks.IsPrize(leader) ? (gems -= leader.UnlockGem) >= 0 : days > 5 && Chance($"leader {leader.Id}").Next(4) == 0);
            if (isOwned) roles.TryAdd(leader.Id, new() { Id = leader.Id, Level = 1 });
        }
        if (roles.Count == 0) return default;
        var own = roles.Values.MaxBy(role => Chance($"likes {role.Id}").Next())!;
        data.RoleData.UsingRoleId = data.PlayerData.BaseData.LeaderId = own.Id;
        if (!IsOpen(data, SystemUnLockType.RoleSkill)) return default;
        var (left, tears) = (Crystals(days), Tears(days));
        while (true)
        {
            var next = roles.Values.Where(role => role.Level < LeaderGrowth.Cap(role.Star) || role.Star < common.LeaderMaxBreak && LeaderGrowth.StarPrice(role.Star + 1) <= tears)
                .MinBy(role => common.LeaderUpgrade.GetValue(role.Level) * (role == own ? 0.4 : 1));
            if (next is null || common.LeaderUpgrade.GetValue(next.Level) > left) break;
            if (next.Level >= LeaderGrowth.Cap(next.Star)) tears -= LeaderGrowth.StarPrice(++next.Star);
            left -= common.LeaderUpgrade.GetValue(next.Level++);
        }
        return (roles.Values.Sum(role => role.Level - 1), roles.Values.Sum(role => role.Star));
    }

    /// <summary>By taste; what has no end comes last.</summary>
    void Master(S2CServerLogin data, bool isPromotion, int points)
    {
        if (!IsOpen(data, isPromotion ? SystemUnLockType.MasteryPromotion : SystemUnLockType.MasteryCommon)) return;
        const int endless = 100;
        var (levels, taste) = (data.MasteryData.MasteryLevel, Chance("mastery"));
        List<CfgMastery> nodes = [.. All.TbMastery.DataList.Where(node => node.IsPromotion == isPromotion).OrderBy(node => node.MaxLevel > endless).ThenBy(_ => taste.Next())];
        while (nodes.Find(node => node.Cost <= points && MasteryTree.CanRise(node, levels)) is { } next)
        {
            var level = Math.Min(next.MaxLevel, points / next.Cost);
            levels[next.Id] = level;
            points -= level * next.Cost;
        }
    }

    // ---- research ----

    /// <summary>One after the other, as long as ore and time last, and no more than he is there to begin.</summary>
    static void Research(S2CServerLogin data, double days)
    {
        if (!IsOpen(data, SystemUnLockType.Research)) return;
        var (levels, left, time, begun) = (data.ReSearchData.ReSearchData_, ore * days, GameCalendar.Day * days, researches * days);
        // First what opens the next one, then the rest.
        foreach (var isRest in (bool[])[false, true])
            foreach (var node in All.TbReSearch.DataList)
            {
                if (!StatsSources.IsResearchOpen(node, data.ReSearchData)) continue;
                for (var level = levels.GetValueOrDefault(node.Id) + 1; level <= node.MaxLevel && (isRest || !ResearchTree.LeadsOn(node, level - 1)); level++)
                {
                    (left, time, begun) = (left - node.ResourceCost.GetValue(level), time - node.TimeCost.GetValue(level), begun - 1);
                    if (left < 0 || time < 0 || begun < 0) return;
                    levels[node.Id] = level;
                }
            }
    }

    // ---- relics ----

    /// <summary>Most coins find relics, one after the other; the rest raises them all alike.</summary>
    static void Unearth(S2CServerLogin data, double days)
    {
        if (!IsOpen(data, SystemUnLockType.Relic)) return;
        const double found = 0.7;
        var (left, relics) = ((BigInteger)(relicCoins * days * found), new HashSet<int>());
        while (RelicDraws.Next(relics.Contains) is { } next && (left -= next.Cost).Sign >= 0) relics.Add(next.Id);
        // What is left when there is nothing to find any more raises them, too.
        var rest = relicCoins * days * (1 - found) + Math.Max(0, (double)left);
        foreach (var id in relics)
        {
            var (level, share) = (1, (BigInteger)(rest / relics.Count));
            while (All.TbRelicEnhance.Get(All.TbRelic.Get(id).Class, level + 1) is { } step && (share -= step.Cost).Sign >= 0) level++;
            data.PropsData.Props[Bag.IdOf(PropsType.Relic, id)] = Bag.Text(level);
        }
    }

    // ---- traits ----

    /// <summary>The flowers of all days since they can be given.</summary>
    void GiveFlowers(S2CServerLogin data, double days)
    {
        if (!IsOpen(data, SystemUnLockType.Characteristic)) return;
        // Who gives many keeps the best, and the rest changes little.
        const int most = 30;
        var opened = ServerPace.DaysTo((All.TbSystemUnLock.GetByType(SystemUnLockType.Characteristic)?.StageId ?? 0) / (double)Math.Max(1, All.TbMainStage.DataList.Count));
        var chance = Chance("traits");
        for (var i = 0; i < TraitGifts.Kinds.Count; i++)
        {
            var (kind, list, left) = (TraitGifts.Kinds[i], data.TraitData.Info[(int)TraitGifts.Kinds[i]], (int)(flowers[i] * Math.Max(1, days - opened)));
            var level = TraitGifts.LevelOf(left).Level;
            for (var gifts = 0; gifts < most && TraitGifts.Price(kind, list) is var price && price <= left; gifts++, left -= price)
            {
                TraitGifts.Give(list, kind, level, level, chance);
                TraitGifts.Keep(list, kind, level);
            }
        }
    }
}
