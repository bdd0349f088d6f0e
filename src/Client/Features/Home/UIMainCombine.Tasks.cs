using Cfg;
using Cfg.Output;

namespace Halvost.UI;

// What the main task asks for on this board.
public sealed partial class UIMainCombine
{
    const double BeckonSeconds = 0.16;

    /// <summary>Turns to the kind that the task is about, and lets the place beckon where it goes on.</summary>
    public void ShowTask(CfgAssignment task)
    {
        var type = task.EquipmentType;
        if (type != SelectingType) OnSlotClicked(type);
        if (type != SelectingType) return;
        if (task.TaskActionType == TaskActionType.EquipmentEnhance)
        {
            OnBtnEnhanceClicked();
            return;
        }
        var pairs = new List<(int First, int Second)>();
        if (task.TaskActionType != TaskActionType.EquipmentSummon) DataMgr.Inst.GetCoupleGridIndexs(type, pairs);
        if (pairs is [var (first, second), ..])
        {
            Beckon(GetIndexGridItem(first).Root);
            Beckon(GetIndexGridItem(second).Root);
        }
        else Beckon(Comps.mBtnOpen.Node);
    }

    public static void Beckon(Node node)
    {
        Tween.Kill(node);
        node.LocalScale = new(1);
        node.DoScale(1.12f, BeckonSeconds).SetEase(Ease.OutSine).SetLoops(6, true);
    }
}
