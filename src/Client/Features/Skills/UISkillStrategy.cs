namespace Halvost.UI;

public sealed partial class UISkillStrategyComps : IFamiliesComps;

/// <summary>Every family of skills. One tap uses the skills of one.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UISkillStrategy : UIFamilies<UISkillStrategyComps>
{
    protected override Loadout Loadout => DataMgr.Inst.Skills;
}
