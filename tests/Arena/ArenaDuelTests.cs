using Halvost.App;

namespace Halvost.Tests.Arena;

/// <summary>Whole duels without a picture, between people of a server who stand next to each other.</summary>
public sealed class ArenaDuelTests : IDisposable
{
    public ArenaDuelTests() => ArenaBench.Prepare();

    public void Dispose()
    {
        SingletonRegistry.DestroyAll();
        TableMgr.OnDestroy();
        GameEngine.Reset();
    }

    [Theory]
    [InlineData(3)]
    [InlineData(7)]
    [InlineData(14)]
    [InlineData(60)]
    [InlineData(360)]
    public void NeighboursFightForAWhileAndEitherMayWin(int days)
    {
        var duels = ArenaBench.Fight(days, ratio: 1).ToList();
        Assert.True(duels.Count(duel => duel.Seconds is >= 10 and <= 45) > duels.Count / 2, string.Join(" ", duels.Select(duel => $"{duel.Seconds:0}").Order()));
        Assert.InRange(duels.Count(duel => duel.HasWon), duels.Count / 3, duels.Count * 2 / 3);
        // The other side uses its own skills.
        Assert.All(duels.Where(duel => duel.Seconds > 10 && duel.Own.LeaderId != duel.Other.LeaderId), duel => Assert.Contains(duel.Log,
            hit => hit.OpType == BattleOp.SkillHit && hit.Releaser.Id == duel.Other.LeaderId && duel.Other.UsingSkillIds.Contains(hit.IntParams[0])));
    }

    /// <summary>Attacks on those who are not there end as they would if somebody fought them.</summary>
    [Theory]
    [InlineData(0.7)]
    [InlineData(1)]
    [InlineData(1.4)]
    public void TheWorldsOddsAreThoseOfDuels(double ratio)
    {
        var duels = ArenaBench.Fight(7, ratio).ToList();
        Assert.InRange(100.0 * duels.Count(duel => duel.HasWon) / duels.Count - 100 * duels.Average(duel => duel.Odds), -12, 12);
    }
}
