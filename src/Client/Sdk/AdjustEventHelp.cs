namespace Halvost.Game;

/// <summary>Reports the points by which an advertiser measures its players: offers of videos, and every fifth stage.</summary>
public sealed class AdjustEventHelp : Singleton<AdjustEventHelp>
{
    const int lastStage = 70;

    readonly EventGroup eventGroup = new();

    public static AdjustEventHelp? Current => Exists ? Inst : null;

    public override void OnCreate(object? arg) => eventGroup.AddListener<StagePassedEvent>(e =>
    {
        // Dungeons count too: what matters is the stage that the player has reached.
        if (e.NewMaxStageId is > 0 and <= lastStage and var stage && stage % 5 == 0)
            AdjustEvent(AdjustPointType.T1_passlevel1_5_video_ad_click + stage / 5 - 1);
    });

    public override void OnDestroy() => eventGroup.RemoveAllListener();

    public void AdjustEvent(AdjustPointType type)
    {
        Log.Info($"AdjustEvent: {type}");
        if (TableMgr.Tables.TbAdjustPoint.GetOrDefault(type) is { } row) SdkMgr.Inst.adjustEvent(row.Key);
    }
}
