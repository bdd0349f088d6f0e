namespace Halvost.Server;

/// <summary>What comes by itself or for a video: offline income, the turntable, battle blessings.</summary>
sealed class OutputFeature : Feature
{
    public override void Create(Player player)
    {
        var now = (int)player.Now;
        player.Data.OfflineData = new() { RecoveryTime = now, ExtraRecoveryTime = now, NormalGold = "0", ExtaGold = "0" };
        player.Data.TurntableData = new();
        player.Data.BattleBlessingData = new();
    }

    public override void NewDay(Player player, BegunDay day)
    {
        player.Data.TurntableData = new();
        foreach (var blessing in player.Data.BattleBlessingData.BuffData.Values) blessing.DayCnt = 0;
    }
}
