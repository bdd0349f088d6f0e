namespace Halvost.Rules;

/// <summary>What a visit to a dungeon takes and brings. How far one comes in the dream is in <see cref="DreamRun"/>.</summary>
public static class DungeonVisit
{
    static Tables All => TableMgr.Tables;

    /// <summary>Free entries of a day. The month card brings one more.</summary>
    public static int FreeEntries(StageType type, bool hasMonthCard) => All.TbCommon.Data.DungeonFreeNum.GetValueOrDefault(type) + (hasMonthCard ? 1 : 0);

    public static int FreeLeft(StageType type, bool hasMonthCard, StageData stages) =>
        Math.Max(0, FreeEntries(type, hasMonthCard) - (stages.StagePassNumDaily.TryGetValue((int)type, out var used) ? used : 0));

    /// <summary>Levels are numbered from 1. The dream has none to choose from.</summary>
    public static int Levels(StageType type) => type switch
    {
        StageType.Gem => All.TbGemStage.DataList.Count,
        StageType.Coin => All.TbGoldStage.DataList.Count,
        StageType.Relic => All.TbRelicStage.Data.SceneIds.Count,
        _ => 0,
    };

    /// <summary>Enemies of each wave.</summary>
    public static int[] Waves(StageType type, int level) => type switch
    {
        StageType.Gem => [.. Enumerable.Repeat(1, All.TbGemStage.Get(level).EnemyStats.Count)],
        StageType.Coin or StageType.Trait => [1],
        StageType.Relic => [.. Enumerable.Repeat(1 + All.TbRelicStage.Data.EnemyCount, All.TbRelicStage.Data.WaveCount)],
        _ => [],
    };

    /// <summary>What a win brings, each by its own chance.</summary>
    public static List<Drops> Rewards(StageType type, int level, bool isFirst)
    {
        switch (type)
        {
            case StageType.Gem when All.TbGemStage.Get(level) is var cave:
                return isFirst ? [.. cave.FirstRewards.Select(Sure)] : [Sure(cave.ClearReward), .. cave.ClearRewardEx];
            case StageType.Coin when All.TbGoldStage.Get(level) is var vault:
                return isFirst ? [.. vault.FirstRewards.Select(Sure)] : [vault.ClearReward, .. vault.ClearRewardEx];
            case StageType.Relic when All.TbRelicStage.Data is var ruins:
                return [new() { DropsId = ruins.DropPropsId, Num = ruins.Drops[level - 1], Possibility = 10_000 }];
            // Level 0 is paid like the first, and who comes further than the table like its last.
            case StageType.Trait when All.TbTraitStage.Data is var dream:
                int At(int rows) => Math.Clamp(level - 1, 0, rows - 1);
                return [Sure(dream.ClearReward[At(dream.ClearReward.Count)]), .. dream.ClearRewardEx[At(dream.ClearRewardEx.Count)]];
            default: return [];
        }
    }

    static Drops Sure(Item item) => new() { DropsId = item.Id, Num = item.Num, Possibility = 10_000 };
}
