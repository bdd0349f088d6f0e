namespace Halvost.Server;

public static class StatsOfPlayer
{
    /// <summary>His final stats now, the same that his game works out. Worked out at each call: keep it for one request.</summary>
    public static StatsModel Stats(this Player player) =>
        PlayerStats.Of(player.Data, player.Now, GuildFeature.ExpOf(player), player.Own.Worn.Select(w => KeyValuePair.Create((EquipmentType)w.Key, w.Value)));

    public static BigInteger Stat(this Player player, StatsType type) => player.Stats().FinalValue(type);
}
