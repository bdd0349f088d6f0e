namespace Halvost.Server;

/// <summary>A few chests a day that cross the home screen. The game shows one when its time has come.</summary>
sealed class FlyChestFeature : Feature
{
    public override void NewDay(Player player, BegunDay day) => player.Own.WingedChests = 0;

    public override void Refresh(Player player) => player.Own.NextWingedChest = player.Mend(player.Own.NextWingedChest, TableMgr.Tables.TbCommon.Data.ChestCoolDown);

    /// <summary>Its index is the number of those that were taken on its day: the first is free.</summary>
    internal static FlyChestData Next(Player player)
    {
        var (own, now) = (player.Own, player.Now);
        var isLeft = own.WingedChests < TableMgr.Tables.TbCommon.Data.ChestMaxLimit;
        return new() { ReceiveTime = (int)(isLeft ? own.NextWingedChest : GameCalendar.DayStart(now) + GameCalendar.Day), Index = isLeft ? own.WingedChests : 0 };
    }

    internal static void RequireOpen(Player player) => Call.Require(player.IsOpen(SystemUnLockType.FlyChest), reason: "no chest has wings yet");
}

sealed class GenFlyChest : Handler<C2SGenFlyChest, S2CGenFlyChest>
{
    protected override S2CGenFlyChest Answer(Call call, C2SGenFlyChest request)
    {
        FlyChestFeature.RequireOpen(call.Player);
        return new() { FlyChestData = FlyChestFeature.Next(call.Player) };
    }
}

sealed class ReceiveFlyChest : Handler<C2SReceiveFlyChest, S2CReceiveFlyChest>
{
    protected override S2CReceiveFlyChest Answer(Call call, C2SReceiveFlyChest request)
    {
        var (player, common) = (call.Player, TableMgr.Tables.TbCommon.Data);
        FlyChestFeature.RequireOpen(player);
        Call.Require(FlyChestFeature.Next(player).ReceiveTime <= player.Now, reason: "the next chest is not there yet");
        player.Own.WingedChests++;
        player.Own.NextWingedChest = player.Now + common.ChestCoolDown;
        var chest = TableMgr.Tables.TbActivityChest.Flying.DropList[0];
        var got = player.Bag.Add(chest.DropsId, chest.Num);
        player.Did(TaskActionType.OpenFlyingChests);
        return new() { FlyChestData = FlyChestFeature.Next(player), DropDatas = { got.Gains } };
    }
}

public sealed partial class Memory
{
    /// <summary>Taken today.</summary>
    public int WingedChests { get; set; }

    /// <summary>Unix seconds.</summary>
    public long NextWingedChest { get; set; }
}
