namespace Halvost.Server;

/// <summary>One of the three kinds that can be summoned.</summary>
/// <param name="Gives">Kinds of items; one of them is chosen at each draw.</param>
sealed record SummonKind(SummonPlace Type, PropsType Props, PropsType Ticket, SystemUnLockType Lock, AdType Free, params PropsType[] Gives)
{
    static readonly SummonKind[] all =
    [
        new(SummonPlace.Equipment, PropsType.Gear, PropsType.MagicGearTicket, SystemUnLockType.GearSummon, AdType.ShopEquip, PropsType.Weapon, PropsType.Armor),
        new(SummonPlace.Skill, PropsType.Skill, PropsType.SkillTicket, SystemUnLockType.SkillSummon, AdType.ShopSkill, PropsType.Skill),
        new(SummonPlace.Pet, PropsType.Pet, PropsType.PetTicket, SystemUnLockType.PetSummon, AdType.ShopPet, PropsType.Pet),
    ];

    public static SummonKind? Of(int props) => Array.Find(all, kind => (int)kind.Props == props);

    /// <summary>One item, by the odds of a summon level unless its rarity is given.</summary>
    public CfgProps Draw(Random random, CfgShopSummon level, RarityType? given = null)
    {
        var left = random.Next(level.SummonPossibilities.Sum(p => p.Possibility));
        var rarity = given ?? level.SummonPossibilities.First(p => (left -= p.Possibility) < 0).Rarity;
        var type = Gives[random.Next(Gives.Length)];
        // A kind may have nothing of the highest rarities.
        for (; rarity > RarityType.None; rarity--)
            if (TableMgr.Tables.TbProps.DataList.Where(p => p.Type == type && p.Rarity == rarity && CanAppear(p)).ToList() is { Count: > 0 } items)
                return items[random.Next(items.Count)];
        throw new InvalidOperationException($"there is no {type} to summon");
    }

    static bool CanAppear(CfgProps item) => item.Type != PropsType.Skill || TableMgr.Tables.TbSkill.GetOrDefault(item.Index) is { Valid: true };
}

/// <summary>The numbers by which the protocol counts what is summoned.</summary>
enum SummonPlace { Equipment, Skill, Pet }

sealed class ShopSummon : Handler<C2SShopSummon, S2CShopSummon>
{
    const int tickets = 0, gems = 1, free = 2, welcomeFrom = 10;

    protected override S2CShopSummon Answer(Call call, C2SShopSummon request)
    {
        var (player, data) = (call.Player, call.Player.Data.ShopSummonData);
        var kind = SummonKind.Of(request.PropType) ?? throw new Refusal(ErrorCode.Error, $"{request.PropType} can't be summoned");
        Call.Require(player.Data.SystemUnlockData.UnlockedSystems.Contains((int)kind.Lock), reason: $"{kind.Type} summons are locked");
        var (count, paid) = request.CostType switch
        {
            tickets => PayTickets(player, kind, request.Count),
            gems => (request.Count, PayGems(player, request.Count)),
            free => (TakeFree(call, kind, request.Count), new Receipt()),
            _ => throw new Refusal(ErrorCode.Error, $"no way to pay {request.CostType}"),
        };

        var levels = TableMgr.Tables.TbShopSummon;
        var exp = data.Exp.GetValueOrDefault((int)kind.Type);
        levels.GetExpAndLv(exp, out var level, out _, out _);
        var odds = levels.DataList.First(row => row.Level == level);
        var reply = new S2CShopSummon { CostDatas = { paid.Costs } };
        var hasRare = false;
        for (var i = 0; i < count; i++)
        {
            // The first summon of a kind is to be remembered.
            var isWelcome = exp == 0 && i == count - 1 && count >= welcomeFrom && !hasRare;
            var item = kind.Draw(call.World.Random, odds, isWelcome ? odds.ShowRarity : null);
            hasRare |= item.Rarity >= odds.ShowRarity;
            // One by one, in the order in which the game turns the cards.
            reply.DropDatas.Add(player.Bag.Add(item.Id, 1).Gains);
        }
        data.Exp[(int)kind.Type] = exp + count;
        player.Did(TaskActionType.ShopGet, count, (int)kind.Props);
        reply.ShopSummonData = data;
        return reply;
    }

    /// <summary>Somebody with fewer tickets than the button asks for gets as many summons as he has.</summary>
    static (int Count, Receipt Paid) PayTickets(Player player, SummonKind kind, int count)
    {
        var common = TableMgr.Tables.TbCommon.Data;
        Call.Require(count >= 1 && count <= common.ShopGetGemBtn3.Count, reason: $"{count} summons");
        var each = common.ShopSummonTickCost.TryGetValue(kind.Props, out var price) ? Math.Max(1, price) : 1;
        count = (int)System.Numerics.BigInteger.Min(count, player.Bag.Count(kind.Ticket) / each);
        Call.Require(count >= 1, ErrorCode.PropsNotEnough);
        return (count, player.Bag.Pay(kind.Ticket, count * each));
    }

    static Receipt PayGems(Player player, int count)
    {
        Call.Require(TableMgr.Tables.TbCommon.Data.ShopSummonGemCost.TryGetValue(count, out var price), reason: $"{count} summons have no price");
        return player.Bag.Pay(price!);
    }

    /// <summary>A few times a day for who holds the week card; the first time brings more.</summary>
    static int TakeFree(Call call, SummonKind kind, int count)
    {
        var (data, key) = (call.Player.Data.ShopSummonData, (int)kind.Type);
        var row = TableMgr.Tables.TbAdConfig.GetByAdType(kind.Free) ?? throw new Refusal(ErrorCode.Error, $"{kind.Free} has no settings");
        var taken = data.VipSummonCount.GetValueOrDefault(key);
        Call.Require(Halvost.Rules.ShopLimits.HasWeekCard(call.Player.Data.ShopData), ErrorCode.ShopItemUnPurchased);
        Call.Require(taken < row.AdTimesLimit && data.VipSummonTime.GetValueOrDefault(key) <= call.Now, ErrorCode.ShopItemLimit);
        Call.Require(count == row.AdRewards[Math.Min(taken, 1)].RewardNum, reason: $"{count} free summons");
        data.VipSummonCount[key] = taken + 1;
        data.VipSummonTime[key] = (int)(call.Now + row.AdTime);
        return count;
    }
}
