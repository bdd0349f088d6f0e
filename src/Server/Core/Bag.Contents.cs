namespace Halvost.Server;

// Things that nobody keeps: they turn into something else when they are received, from wherever.
public sealed partial class Bag
{
    const int always = 10_000;

    // So often chance decides; beyond that nobody could tell it from the mean.
    const int mostRolls = 10_000;

    /// <summary>Items that turn out to be one of several.</summary>
    static readonly Dictionary<PropsType, PropsType[]> surprises = new()
    {
        [PropsType.RandomTicket] = [PropsType.SkillTicket, PropsType.PetTicket, PropsType.MagicGearTicket],
        [PropsType.RandomEnhanceScroll] = [PropsType.WeaponEnhanceScroll, PropsType.ShieldEnhanceScroll, PropsType.NecklaceEnhanceScroll, PropsType.RingEnhanceScroll],
    };

    static bool IsKept(CfgProps item) => item.Type is not (PropsType.IdleGold or PropsType.ActivityChest or >= PropsType.FlyCoinChest and <= PropsType.FlyPetRollChest) && !surprises.ContainsKey(item.Type);

    void Open(CfgProps item, BigInteger amount, Receipt receipt)
    {
        if (surprises.TryGetValue(item.Type, out var kinds)) Surprise(kinds, amount, receipt);
        else if (item.Type == PropsType.IdleGold) Change(IdOf(PropsType.Gold), IdleIncome.HourGold(player.Data.StageData) * amount, receipt);
        else
            foreach (var drop in TableMgr.Tables.TbActivityChest.Get(item.Index).DropList) Change(drop.DropsId, drop.Num * Hits(drop.Possibility, amount), receipt);
    }

    /// <summary>About the same of each; chance decides over the rest.</summary>
    void Surprise(PropsType[] kinds, BigInteger amount, Receipt receipt)
    {
        var share = BigInteger.DivRem(amount, kinds.Length, out var rest);
        var first = player.World.Random.Next(kinds.Length);
        for (var i = 0; i < kinds.Length; i++) Change(IdOf(kinds[(first + i) % kinds.Length]), share + (i < rest ? 1 : 0), receipt);
    }

    BigInteger Hits(int possibility, BigInteger times)
    {
        if (possibility >= always) return times;
        if (times > mostRolls) return times * possibility / always;
        var hits = 0;
        for (var i = 0; i < times; i++)
            if (player.World.Random.Next(always) < possibility) hits++;
        return hits;
    }

    /// <summary>Gems for each keepsake that he has already.</summary>
    /// <returns>What is left to be given.</returns>
    BigInteger Exchange(CfgProps item, BigInteger amount, Receipt receipt)
    {
        if (!Keepsakes.IsOne(item)) return amount;
        BigInteger kept = Count(item.Id).Sign > 0 || item.Type == PropsType.Leader && player.Data.RoleData?.RolesDetail.ContainsKey(item.Index) == true ? 0 : 1;
        if (amount > kept) Change(IdOf(PropsType.Gem), Keepsakes.Gems * (amount - kept), receipt);
        return kept;
    }

    /// <summary>Opens what was received before such things were opened as they come.</summary>
    public void OpenAll()
    {
        foreach (var id in Held.Keys.ToArray())
        {
            if (TableMgr.Tables.TbProps.GetOrDefault(id) is not { } item || IsKept(item)) continue;
            var amount = Count(id);
            Held.Remove(id);
            if (amount.Sign > 0) Open(item, amount, new());
        }
    }
}
