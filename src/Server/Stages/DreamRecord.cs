using System.Numerics;
using Cfg;
using Halvost.Rules;

namespace Halvost.Server;

/// <summary>The most damage that a player has dealt in one run through the dream: ever, and in each week from Monday on.</summary>
public static class DreamRecord
{
    /// <summary>Weeks that are kept, for whoever settles them late.</summary>
    const int keptWeeks = 8;

    public static BigInteger Ever(Player player) => Parse(player.Data.StageData.TraitStageMaxDamage);

    /// <param name="time">Any in the week. 0 when he has not fought in it.</param>
    public static BigInteger OfWeek(Player player, long time) => Parse(player.Own.DreamWeeks.GetValueOrDefault(GameCalendar.WeekNumber(time)));

    internal static void Add(Player player, int level, BigInteger damage)
    {
        Call.Require(DreamRun.CanReach(level, damage), reason: $"level {level} takes more than {damage}");
        var (weeks, week) = (player.Own.DreamWeeks, GameCalendar.WeekNumber(player.Now));
        player.Data.StageData.TraitStageMaxDamage = Bag.Text(BigInteger.Max(Ever(player), damage));
        weeks[week] = Bag.Text(BigInteger.Max(OfWeek(player, player.Now), damage));
        while (weeks.Count > keptWeeks) weeks.Remove(weeks.Keys.Min());
    }

    static BigInteger Parse(string? text) => string.IsNullOrEmpty(text) ? 0 : Bag.Parse(text);
}

public sealed partial class Memory
{
    /// <summary>Best damage in the dream, by the number of the week.</summary>
    public Dictionary<long, string> DreamWeeks { get; set; } = [];
}
