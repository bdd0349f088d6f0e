namespace Halvost.UI;

// What the main task asks for on this board.
public sealed partial class UIMainCombine
{
    const double BeckonSeconds = 0.16;
    const int HandStages = 5;

    /// <summary>Turns to the kind that the task is about, and lets the place beckon where it goes on.</summary>
    public void ShowTask(CfgAssignment task)
    {
        var type = task.EquipmentType;
        if (type != SelectingType) OnSlotClicked(type);
        if (type != SelectingType) return;
        if (task.TaskActionType == TaskActionType.EquipmentEnhance)
        {
            OpenEnhance(task.EnhancePos);
            return;
        }
        pairs.Clear();
        if (task.TaskActionType != TaskActionType.EquipmentSummon) DataMgr.Inst.GetCoupleGridIndexs(type, pairs);
        if (pairs.Count > 0) HintPair(pairs[0]);
        else Beckon(Comps.mBtnOpen.Node);
    }

    /// <summary>Where the leader's piece of a kind lies.</summary>
    public Node GetSlot(EquipmentType type) => Slot(type).mRectBg;

    public Node? FindTarget(GuidePlace place)
    {
        Node? Cell(int index) => index < 0 ? null : GetIndexGridItem(index).mEventTBg.Node;
        var data = DataMgr.Inst;
        if (place == GuidePlace.BetterPiece)
        {
            var best = data.GetCombineGridMaxEquipmentLevel(SelectingType);
            return IsBetter(best) ? Cell(data.GetCombineGridEquipmentLevelIndex(SelectingType, best)) : null;
        }
        data.GetCoupleGridIndexs(SelectingType, pairs);
        return pairs.Count == 0 ? null : place == GuidePlace.Piece ? Cell(pairs[0].First) : place == GuidePlace.EqualPiece ? Cell(pairs[0].Second) : null;
    }

    /// <summary>There are never two hands.</summary>
    static bool IsHinted => UniWindowHelper.GetWindow<UIGuide>() is { IsPointing: true };

    /// <summary>A hand drags one cell's piece onto the other, for who has not merged much yet.</summary>
    void ShowDrag((int First, int Second) pair)
    {
        if (StageService.Inst.StageData.CurMainStageId > HandStages || IsHinted) return;
        var hand = Comps.mImgHand;
        Tween.Kill(hand);
        Tween.Kill(hand.Node);
        hand.Node.SetActive(true);
        hand.Node.WorldPosition = GetIndexGridItem(pair.Second).Root.WorldPosition;
        hand.Color = Color.White.WithAlpha(0);
        hand.DoFade(1, 0.2);
        hand.Node.DoMove(GetIndexGridItem(pair.First).Root.WorldPosition, 0.7).SetDelay(0.3).SetEase(Ease.InOutSine);
        hand.DoFade(0, 0.25).SetDelay(1.2).OnComplete(() => hand.Node.SetActive(false));
    }

    /// <summary>The hand taps a place that beckons.</summary>
    void PointAt(Node place)
    {
        Beckon(place);
        if (IsHinted) return;
        var hand = Comps.mImgHand;
        HideDrag();
        hand.Node.SetActive(true);
        hand.Node.WorldPosition = place.WorldPosition;
        hand.Color = Color.White.WithAlpha(0);
        hand.DoFade(1, 0.2);
        hand.DoFade(0, 0.25).SetDelay(BeckonSeconds * 6).OnComplete(() => hand.Node.SetActive(false));
    }

    void HideDrag()
    {
        Tween.Kill(Comps.mImgHand);
        Comps.mImgHand.Node.SetActive(false);
    }

    public static void Beckon(Node node)
    {
        Tween.Kill(node);
        node.LocalScale = new(1);
        node.DoScale(1.12f, BeckonSeconds).SetEase(Ease.OutSine).SetLoops(6, true);
    }
}
