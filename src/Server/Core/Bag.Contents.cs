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

    void Open(CfgProps item, BigInteger amount)
    {
        if (surprises.TryGetValue(item.Type, out var kinds)) Surprise(kinds, amount);
        else if (item.Type == PropsType.IdleGold) Add(PropsType.Gold, IdleIncome.HourGold(player.Data.StageData.CurMainStageId) * amount);
        else
            foreach (var drop in TableMgr.Tables.TbActivityChest.Get(item.Index).DropList) Add(drop.DropsId, drop.Num * Hits(drop.Possibility, amount));
    }

    /// <summary>About the same of each; chance decides over the rest.</summary>
    void Surprise(PropsType[] kinds, BigInteger amount)
    {
        var share = BigInteger.DivRem(amount, kinds.Length, out var rest);
        var first = player.World.Random.Next(kinds.Length);
        for (var i = 0; i < kinds.Length; i++) Add(kinds[(first + i) % kinds.Length], share + (i < rest ? 1 : 0));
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

    /// <summary>Opens what was received before such things were opened as they come.</summary>
    public void OpenAll()
    {
        foreach (var id in Held.Keys.ToArray())
        {
            if (TableMgr.Tables.TbProps.GetOrDefault(id) is not { } item || IsKept(item)) continue;
            var amount = Count(id);
            Held.Remove(id);
            if (amount.Sign > 0) Open(item, amount);
        }
    }
}
