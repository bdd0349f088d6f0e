/*
 * Feeds the leader's trait lines into the stats and keeps the red dot for gifts. InitTrait does a
 * first refresh and then hears system unlocks; a refresh asks for the Trait share of the stats,
 * which FillTraitStats adds up from TraitService's data.
 */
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

    /// <summary>
    /// CanGive decides for each kind; one kind that can take a gift lights the dot.
    /// </summary>
    [Badge(PropsType.FlowerUncommon, PropsType.FlowerEpic, PropsType.FlowerMythic)]
    void CheckTraitBadge() => Show(RedDotMgr.Trait, IsOpen(SystemUnLockType.Characteristic) && TraitGifts.Kinds.Any(CanGive));

    /// <summary>There are flowers for the next gift of that kind, and something that it may change.</summary>
    public bool CanGive(PropsType flower) => TraitService.Inst.InfoOf(flower) is var info && !TraitGifts.IsAllLocked(info) && GetPropsNum(flower) is { Sign: > 0 } held && held >= TraitGifts.Price(flower, info);
}
