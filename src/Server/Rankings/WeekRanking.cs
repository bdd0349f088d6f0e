namespace Halvost.Server;

/// <summary>What begins anew every Monday.</summary>
abstract class WeekRanking(RankActivity type, SystemUnLockType system) : ContestKind
{
    public sealed override bool Holds(RankActivity other) => other == type;

    public sealed override SystemUnLockType SystemOf(RankActivity other) => system;

    public sealed override IEnumerable<Contest> At(World world, int serverId, long time) => [Contest.InTurn(type, GameCalendar.WeekStart(time), GameCalendar.Week, time)];
}
