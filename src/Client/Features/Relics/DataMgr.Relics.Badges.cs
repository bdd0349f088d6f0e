namespace Halvost.Game;

public sealed partial class DataMgr
{
    public void RefreshRelicRedDot() => Badge(CheckRelicBadge).Ask();

    [Badge(PropsType.Relic, PropsType.RelicCoin)]
    void CheckRelicBadge()
    {
        var isOpen = IsOpen(SystemUnLockType.Relic);
        Show(RedDotMgr.RelicDraw, isOpen && GetNextRelic() is { } next && GetPropsNum(PropsType.RelicCoin) >= next.Cost);
        foreach (var type in TableMgr.Tables.TbRelicClass.DataList)
        {
            var parent = Node(RedDotMgr.RelicItem, GetRelicRedDotName(type.Class));
            var hasAny = isOpen && type.Ids.Exists(IsRelicOwned);
            foreach (var id in type.Ids)
                ShowOnly(Node(parent, GetRelicRedDotName(type.Class, id)), !hasAny ? null : IsRelicWorthRaising(id) ? RedDotType.RedDot : LockBadge(TableMgr.Tables.TbRelic.Get(id)));
        }
    }

    public static string GetRelicRedDotName(RelicClass type, int id = -1) => id == -1 ? $"{RedDotMgr.RelicItem}_{type}" : $"{RedDotMgr.RelicItem}_{type}_{id}";

    /// <summary>Coins are saved for new relics: only a level that is cheap beside the next one calls.</summary>
    public bool IsRelicWorthRaising(int id)
    {
        const int cheap = 8;
        return CanRelicDoEnhance(id) && (GetNextRelic() is not { } next || TableMgr.Tables.TbRelicEnhance.Get(TableMgr.Tables.TbRelic.Get(id).Class, GetRelicLevel(id) + 1)!.Cost * cheap < next.Cost);
    }

    /// <summary>A video is free. What is sold for gems or money lights nothing: it would stay for ever, up to the home screen.</summary>
    RedDotType? LockBadge(CfgRelic relic) => !IsRelicOpen(relic) && relic.LockCfg.LockType == LockType.Ad ? RedDotType.Ad : null;
}
