namespace Halvost.UI;

public sealed partial class UIPetStrategyComps : IFamiliesComps;

/// <summary>Every family of pets. One tap uses the pets of one.</summary>
[Window(Constants.UIMiddleOrder)]
public sealed class UIPetStrategy : UIFamilies<UIPetStrategyComps>
{
    protected override Loadout Loadout => DataMgr.Inst.Pets;
}
