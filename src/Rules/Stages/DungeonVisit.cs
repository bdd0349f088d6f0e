namespace Halvost.Rules;

/// <summary>What a visit to a dungeon takes. What it brings is in <see cref="Dungeon"/>.</summary>
public static class DungeonVisit
{
    static Tables All => TableMgr.Tables;

    /// <summary>Free entries of a day. The month card brings one more.</summary>
    public static int FreeEntries(StageType type, bool hasMonthCard) => All.TbCommon.Data.DungeonFreeNum[type] + (hasMonthCard ? 1 : 0);

    public static int FreeLeft(StageType type, bool hasMonthCard, StageData stages) =>
        Math.Max(0, FreeEntries(type, hasMonthCard) - (stages.StagePassNumDaily.TryGetValue((int)type, out var used) ? used : 0));

    /// <summary>Whether some dungeon takes it for an entry.</summary>
    public static bool IsKey(PropsType item)
    {
        foreach (var door in All.TbDungeonEnter.DataList)
            if (All.TbProps.Get(door.KeyPropsId).Type == item) return true;
        return false;
    }
}
