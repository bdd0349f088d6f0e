using Cfg.Strategy;

namespace Halvost.UI;

public sealed partial class UIPetInfoComps : ILoadoutInfoComps;

/// <summary>All about one pet.</summary>
[Window(Constants.UIMiddleTopOrder, fullScreen: true)]
public sealed class UIPetInfo : UILoadoutInfo<UIPetInfoComps>
{
    public sealed record Args(IMember Member, bool OnlyShow = true) : MemberArgs(typeof(UIPetInfo), Member, OnlyShow);

    protected override Loadout Loadout => DataMgr.Inst.Pets;

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Listen<PetUnlocked>(_ => Draw());
    }

    protected override void DrawOwn(IMember member, int level)
    {
        var store = DataMgr.Inst;
        var attack = store.GetPetStatsValue(member.Id, StatsType.ATK);
        var more = store.GetPetStatsValue(member.Id, StatsType.ATK, level + 1) - attack;
        Comps.mTmpATK.Value = StatsValueFormatter.Format(StatsType.ATK, attack);
        Comps.mTmpASPD.Value = StatsValueFormatter.Format(StatsType.ASPD, store.GetPetStatsValue(member.Id, StatsType.ASPD));
        var canGrow = !OnlyShow && Loadout.NextLevel(member.Id).Need > 0;
        Comps.mTmpNextATK.Node.SetActive(canGrow);
        Comps.mTransNextATK.SetActive(canGrow);
        Comps.mTmpNextATK.Value = $"+{StatsValueFormatter.Format(StatsType.ATK, more)}";
    }

    protected override void Switch(int id) => UIPetInfoEquipEvent.SendEventMessage(id);
}
