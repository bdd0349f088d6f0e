namespace Halvost.Battle;

// Who has nearly won when the time is up is asked whether he goes on.
public abstract partial class BattleStage
{
    /// <summary>Of the hit points that stood in the way, the part that may be left.</summary>
    const int littleLeft = 4;

    bool isAsking;

    /// <summary>He pays for going on: a lost connection changes nothing about what stands before him.</summary>
    internal bool IsPaying => isAsking && UniWindowHelper.GetWindow<UIContinueBoss>() is { IsPaying: true };

    /// <summary>Nothing is left to beat but what stands there now.</summary>
    protected abstract bool IsLastFight { get; }

    /// <summary>The player goes on. The rules stand still, nothing is decided.</summary>
    /// <param name="bossHp">What is left of all enemies.</param>
    protected abstract void GoOn(BigInteger bossHp);

    void TimeOut()
    {
        var (left, all) = (BigInteger.Zero, BigInteger.Zero);
        foreach (var enemy in Units.CurEnemies) (left, all) = (left + BigInteger.Max(0, enemy.CurHp), all + enemy.GetStats(StatsType.HP));
        if (!IsLastFight || Data.IsContinued || left * littleLeft > all || !IsWatched)
        {
            Fail();
            return;
        }
        isAsking = IsDecided = true;
        UniWindowHelper.OpenWindowAsync(new UIContinueBoss.Args(!IsDungeon, left));
    }

    /// <summary>The player has the battle before him, and no lesson leads him.</summary>
    static bool IsWatched => UniWindowHelper.GetWindow<UIMain>() is { IsVisible: true } && WindowPopupMgr.Inst.MayShow();

    void OnSelectContinueBoss(BattleContinueBoss e)
    {
        if (!isAsking) return;
        isAsking = IsDecided = false;
        if (!e.IsContinue)
        {
            Fail();
            return;
        }
        Data.IsContinued = true;
        GoOn(e.BossHp);
    }
}
