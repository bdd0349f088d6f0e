using Cfg;
using Halvost.Rules;
using Halvost.UI;

namespace Halvost.Game;

public sealed partial class DataMgr
{
    public void InitTrait()
    {
        CalTraitAddition();
        Hear<SystemUnLockChange>(OnTraitsOpen);
    }

    public void CalTraitAddition() => RefreshStats(StatsSystem.Trait);

    [Stats<TraitStatsUpdateEvent>(StatsSystem.Trait)]
    void FillTraitStats(StatsEffects sum) => StatsSources.Trait(sum, TraitService.Inst.Data, OpenSystems);

    void OnTraitsOpen(SystemUnLockChange e)
    {
        if (e.SystemUnLockType == SystemUnLockType.Characteristic) CalTraitAddition();
    }

    public void RefTraitRedPoint() => Badge(CheckTraitBadge).Ask();

    [Badge(PropsType.FlowerUncommon, PropsType.FlowerEpic, PropsType.FlowerMythic)]
    void CheckTraitBadge() => Show(RedDotMgr.Trait, IsOpen(SystemUnLockType.Characteristic) &&
        TableMgr.Tables.TbCommon.Data.TraitConsume.Any(c => c.Value.Count > 0 && GetPropsNum(c.Key) >= c.Value[0]));
}
