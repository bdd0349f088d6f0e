namespace Halvost.Server;

/// <summary>Income while the player is away.</summary>
sealed class OfflineFeature : Feature
{
    public override void Create(Player player)
    {
        var now = (int)player.Now;
        player.Data.OfflineData = new() { RecoveryTime = now, ExtraRecoveryTime = now, NormalGold = "0", ExtaGold = "0" };
    }
}
