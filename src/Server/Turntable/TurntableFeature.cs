namespace Halvost.Server;

/// <summary>The lucky wheel.</summary>
sealed class TurntableFeature : Feature
{
    public override void NewDay(Player player, BegunDay day) => player.Data.TurntableData = new();

    public override string? Command(Call call, GmCmdType type, IReadOnlyList<string> words)
    {
        if (type != GmCmdType.TurntableReset) return null;
        call.Player.Data.TurntableData = new();
        return "the wheel turns again";
    }
}

sealed class TurntableLucky : Handler<C2STurntableLucky, S2CTurntableLucky>
{
    protected override S2CTurntableLucky Answer(Call call, C2STurntableLucky request)
    {
        var (player, data, common) = (call.Player, call.Player.Data.TurntableData, TableMgr.Tables.TbCommon.Data);
        Call.Require(player.IsOpen(SystemUnLockType.Turntable), reason: "the wheel stands still");
        var paid = new Receipt();
        if (request.IsFree)
        {
            Call.Require(data.FreeCnt < TableMgr.Tables.TbAdConfig.GetByAdType(AdType.LotteryTurntable)?.DayFreeCnt, ErrorCode.ShopItemLimit);
            data.FreeCnt++;
        }
        else
        {
            Call.Require(data.GemCnt < common.TurnTableDailyGemCount, ErrorCode.ShopItemLimit);
            paid = player.Bag.Pay(common.AdTurntableProp);
            data.GemCnt++;
        }
        var reply = new S2CTurntableLucky { Index = Draw(player.World.Random, common.TurnTable), TurntableData = data, CostDatas = { paid.Costs } };
        var prize = common.TurnTable[reply.Index];
        reply.DropDatas.Add(player.Bag.Add(prize.DropsId, prize.Num).Gains);
        return reply;
    }

    /// <summary>The larger its share, the more likely.</summary>
    static int Draw(Random random, List<Drops> prizes)
    {
        var number = random.Next(prizes.Sum(prize => prize.Possibility));
        return prizes.FindIndex(prize => (number -= prize.Possibility) < 0);
    }
}
