namespace Halvost.UI;

/// <summary>Tells who has lost what makes him stronger, as far as he has it yet.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIStageFailedTips : UIPopup<UIStageFailedTipsComps>
{
    /// <summary>What each tip is about; the first is always open.</summary>
    static readonly SystemUnLockType[] systems = [SystemUnLockType.None, SystemUnLockType.EquipmentEnhance, SystemUnLockType.Skill, SystemUnLockType.Pet];

    protected override void OnRefresh()
    {
        base.OnRefresh();
        for (var i = 0; i < Comps.mTransTipsList.Count; i++)
            Comps.mTransTipsList[i].SetActive(systems[i] == SystemUnLockType.None || !SystemUnLockMgr.Inst.CheckSystemIsLocked(systems[i]));
    }
}
