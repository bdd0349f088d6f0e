using Cfg.Strategy;

namespace Halvost.UI;

public sealed partial class UISkillInfoComps : ILoadoutInfoComps;

/// <summary>All about one skill.</summary>
[Window(Constants.UIMiddleTopOrder, fullScreen: true)]
public sealed class UISkillInfo : UILoadoutInfo<UISkillInfoComps>
{
    public sealed record Args(IMember Member, bool OnlyShow = true) : MemberArgs(typeof(UISkillInfo), Member, OnlyShow);

    protected override Loadout Loadout => DataMgr.Inst.Skills;

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Listen<SkillUnlockEvent>(_ => Draw());
    }

    protected override void DrawOwn(IMember member, int level)
    {
        var skill = (CfgSkill)member;
        Comps.mTmpDesc.Value = skill.GetSkillDesc(level);
        Comps.mTmpCD.Value = skill.CoolDown.ToString(CultureInfo.InvariantCulture) + L10nHelper.Text(TextId.Seconds);
    }

    protected override void Switch(int id) => UISkillInfoEquipEvent.SendEventMessage(id, -1);
}
