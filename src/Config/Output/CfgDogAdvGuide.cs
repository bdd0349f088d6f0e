namespace Cfg.Output;

/// <summary>A reward for reaching a main stage, by chapters.</summary>
[Table]
public sealed partial record CfgDogAdvGuide : TableRecordBase
{
    [Ref(typeof(CfgMainStage))] public int StageId { get; init; }
    [Text] public int StageName { get; init; }
    [Text] public int Title { get; init; }
    public Drops Reward { get; init; } = new();
    [Text] public int ChapterName { get; init; }
    /// <summary>Counts in the first row of a chapter.</summary>
    [Ref(typeof(CfgShopItem))] public int ShopId { get; init; }
    public SystemUnLockType ShopIdUnlockSystem { get; init; }
}
