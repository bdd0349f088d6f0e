namespace Halvost.UI;

// What tiles hold. It is owned with the answer; the counts on the screen wait until it has flown to them.
sealed partial class MineMgr
{
    const int MostIcons = 12;

    sealed record Find(int Item, BigInteger Amount, Action<BigInteger> Land);

    readonly List<Find> finds = [];

    /// <summary>What the chests of a dig held, until the first of them breaks.</summary>
    readonly List<DeltaProps> chests = [];

    static BigInteger OreBonus => DataMgr.Inst.GetFinalStatsValue(StatsType.OreCubeBonus);

    static bool IsChest(TileData tile) => tile.getRewardType() == (int)MineType.MineChest;

    void KeepFinds(MineTurn turn)
    {
        var found = turn.Dig.Falls.Where(fall => fall.Was.HasReward()).Select(fall => fall.Was).ToLookup(IsChest);
        foreach (var tile in found[false]) Keep(tile.getRewardPropId(), MineBonus.Paid(tile, OreBonus));
        if (!found[true].Any()) return;
        // A chest is opened on the way: it holds what no other tile explains.
        foreach (var drop in turn.Drops)
        {
            var rest = BigInteger.Parse(drop.Num, null) - found[false].Where(tile => tile.getRewardPropId() == drop.Id).Sum(tile => MineBonus.Paid(tile, OreBonus));
            if (rest.Sign <= 0 || MineBoard.IsTool(TableMgr.Tables.TbProps.Get(drop.Id).Type)) continue;
            chests.Add(new() { Id = drop.Id, Num = $"{rest}" });
            Keep(drop.Id, rest);
        }
    }

    void Keep(int item, BigInteger amount) => finds.Add(new(item, amount, DataMgr.Inst.StartFlight(item, amount)));

    void Land(int item, BigInteger amount)
    {
        if (finds.Find(find => find.Item == item && find.Amount == amount) is not { } one) return;
        finds.Remove(one);
        one.Land(one.Amount);
    }

    void LandFinds()
    {
        foreach (var find in finds) find.Land(find.Amount);
        finds.Clear();
        chests.Clear();
    }

    void ShowReward(TileData tile, int x, int row)
    {
        if (!tile.HasReward()) return;
        var at = field.ToScreen(MineField.Center(x, row));
        if (!IsChest(tile))
        {
            var found = tile.getRewardPropNum();
            Fly(tile.getRewardPropId(), MineBonus.Paid(tile, OreBonus), MineBonus.Paid(tile, OreBonus) - found, at);
            return;
        }
        ShowEffect("chest-open", MineField.Center(x, row));
        var place = at;
        foreach (var drop in chests)
        {
            Fly(drop.Id, BigInteger.Parse(drop.Num, null), 0, place);
            place.Y += 44 * Screen.Scale;
        }
        chests.Clear();
    }

    /// <param name="bonus">How much of it research has added.</param>
    void Fly(int item, BigInteger amount, BigInteger bonus, Vector2 from)
    {
        var row = TableMgr.Tables.TbProps.Get(item);
        Land(item, amount);
        FloatPropNumEvent.SendEventMessage(row.Type, row.Index, from, amount - bonus, bonus, topShow: true);
        // Nobody counts crystals here.
        if (row.Type != PropsType.Crystal) FloatItemEvent.SendEventMessage(row.Type, row.Index, from, (int)BigInteger.Min(amount, MostIcons), amount, topShow: true);
        SdkEventHelp.Current?.MineGet((int)BigInteger.Min(amount, int.MaxValue), item, $"{row.Type}");
    }
}
