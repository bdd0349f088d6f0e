namespace Cfg;

/// <summary>What starts a lesson, or lets a step begin. In brackets the parameter; without one any value will do.</summary>
public enum GuideTriggerType
{
    /// <summary>(lesson)</summary>
    GuideFinished = 1,
    /// <summary>(step)</summary>
    StepFinished = 2,
    /// <summary>(window, full name)</summary>
    WindowOpened = 3,
    /// <summary>(window, full name)</summary>
    WindowClosed = 4,
    /// <summary>(task) Its reward can be claimed.</summary>
    TaskCompleted = 5,
    /// <summary>(task)</summary>
    TaskRewarded = 6,
    /// <summary>(stage) Also a dungeon's level.</summary>
    StagePassed = 7,
    /// <summary>(stage)</summary>
    BossStageFailed = 8,
    /// <summary>(item)</summary>
    PropsGained = 9,
    /// <summary>(stage)</summary>
    MainStageStarted = 10,
}
