namespace Halvost.Battle;

/// <summary>
/// The clock of a battle: turns frames of any length into ticks of a fixed one. A slow frame gives one long tick, a
/// higher speed gives more ticks, never longer ones.
/// </summary>
public sealed class BattleUpdater
{
    Action<double>? onUpdate;
    double logicFrameDuration = 1.0 / 60, nextLogicTickTime;

    /// <summary>Off while a window or another battle holds this one.</summary>
    public bool BattleRunning { get; set; }

    /// <summary>Off while a request or an animation decides what comes next.</summary>
    public bool LogicUpdating { get; set; }

    /// <summary>Ticks a second.</summary>
    public int LogicFrameRate
    {
        get;
        set
        {
            field = value;
            logicFrameDuration = 1.0 / value;
        }
    } = 60;

    public double LogicTimeScale { get; set; } = 1;

    /// <summary>Ticks have exactly their length, however slow the frames are.</summary>
    public bool StrictTickFrame { get; set; }

    /// <summary>Seconds of the running battle.</summary>
    public double LogicTickPassTime { get; private set; }

    public long LogicFrameIdx { get; private set; }

    /// <summary>Over all battles.</summary>
    public double LogicTotalPassedTime { get; private set; }

    public void Init(Action<double>? update)
    {
        LogicFrameIdx = 0;
        nextLogicTickTime = LogicTickPassTime = 0;
        BattleRunning = LogicUpdating = true;
        onUpdate = update;
    }

    /// <param name="deltaTime">Of the frame, unscaled.</param>
    public void Update(double deltaTime)
    {
        if (!BattleRunning || !LogicUpdating) return;
        LogicTickPassTime += LogicTimeScale * deltaTime;
        while (LogicUpdating && LogicTickPassTime >= nextLogicTickTime)
        {
            var tick = StrictTickFrame ? logicFrameDuration : Math.Max(logicFrameDuration, deltaTime);
            onUpdate?.Invoke(tick);
            // The tick may have begun another battle, and with it this clock anew.
            nextLogicTickTime += tick;
            LogicTotalPassedTime += tick;
            LogicFrameIdx++;
            if (!BattleRunning) break;
        }
    }

    public void SwitchLogicUpdating(bool enable) => LogicUpdating = enable;
}
