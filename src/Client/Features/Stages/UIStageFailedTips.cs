namespace Halvost.UI;

/// <summary>Tells who has lost what makes him stronger, as far as he has it yet, and leads there.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIStageFailedTips : UIPopup<UIStageFailedTipsComps>
{
    /// <summary>What each tip is about; the first is always open.</summary>
    static readonly SystemUnLockType[] systems = [SystemUnLockType.None, SystemUnLockType.EquipmentEnhance, SystemUnLockType.Skill, SystemUnLockType.Pet];

    /// <summary>Right after a fight; the shop, to which it may lead, has prices under the next touch.</summary>
    protected override bool ComesUnasked => true;

    protected override void OnCreate()
    {
        base.OnCreate();
        for (var i = 0; i < Comps.mBtnTipsList.Count; i++)
        {
            var system = systems[i];
            Comps.mBtnTipsList[i].onClick = () =>
            {
                Close();
                GoTo(system);
            };
        }
    }

    static void GoTo(SystemUnLockType system)
    {
        if (system is SystemUnLockType.Skill or SystemUnLockType.Pet) OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Shop, UIShop.SummonPage);
        else if (UniWindowHelper.GetWindow<UIMainCombine>() is not { IsCreated: true, Comps: var board }) return;
        else if (system == SystemUnLockType.EquipmentEnhance) board.mBtnEnhance.onClick?.Invoke();
        else UIMainCombine.Beckon(board.mBtnOpen.Node);
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        for (var i = 0; i < Comps.mBtnTipsList.Count; i++)
            Comps.mBtnTipsList[i].Node.SetActive(systems[i] == SystemUnLockType.None || !SystemUnLockMgr.Inst.CheckSystemIsLocked(systems[i]));
    }
}
