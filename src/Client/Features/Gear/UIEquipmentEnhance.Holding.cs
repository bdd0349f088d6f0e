using System.Numerics;
using Buf;
using Cfg;
using Halvost.Battle;

namespace Halvost.UI;

// Holding the button piles up levels here, letting go sends them as one request.
public sealed partial class UIEquipmentEnhance
{
    const int NoGoldTip = 402001, BreakFirstTip = 408012;
    const int FewestAtOnce = 2, MostAtOnce = 10;

    /// <summary>Levels that are shown and that the server has not confirmed, and their price.</summary>
    int enhancePreAddLevel;
    BigInteger enhancePreCost;

    /// <summary>Counts the piles that were given up: an answer to one of them has nothing to take away.</summary>
    int dropped;

    /// <summary>The pile of which an answer is awaited.</summary>
    int sent = -1;
    bool IsWaiting => sent == dropped;

    static int GoldId => TableMgr.Tables.TbProps.Get(PropsType.Gold, 0)!.Id;

    /// <summary>Won and spent in the battle since its last report, which is sent ahead of every request.</summary>
    static BigInteger Unreported => Store.GetPrePropsDelta(GoldId, PrePropsDeltaType.MainLine);
    static BigInteger Gold => Store.GetPropsNum(GoldId) + Unreported;

    void Drop()
    {
        (enhancePreAddLevel, enhancePreCost) = (0, 0);
        dropped++;
    }

    /// <summary>As many levels as gold and breaks allow.</summary>
    int Pile(int most, out bool mustBreak)
    {
        mustBreak = false;
        var (at, added) = (Level + enhancePreAddLevel, 0);
        for (; added < most && at < Row.Stats.Count; at++, added++)
        {
            var cost = enhancePreCost + Row.Stats[at][selectingPos].Cost;
            mustBreak = Store.IsEquipmentEnhancePosLevelNeedBreak((int)Type, selectingPos, at);
            if (mustBreak || Gold < cost) break;
            (enhancePreCost, enhancePreAddLevel) = (cost, enhancePreAddLevel + 1);
        }
        return added;
    }

    /// <summary>Each repeat of the held button; the longer it is held, the more levels.</summary>
    void OnStatsEnhance()
    {
        if (Store.IsEquipmentEnhancePosLocked((int)Type, selectingPos) || Store.IsEquipmentEnhancePosLevelNeedBreak((int)Type, selectingPos, Level)
            || Level + enhancePreAddLevel >= Row.Stats.Count) return;
        if (Pile(Math.Clamp((int)Comps.mBtnBed.PressTime, FewestAtOnce, MostAtOnce), out var mustBreak) == 0)
        {
            ShowCommonTipsEvent.SendEventMessage(mustBreak ? BreakFirstTip : NoGoldTip);
            return;
        }
        SounndPlayEvent.SendEventMessage(SoundType.CommonEnhance, 256);
        ShowGrowth();
        RefreshPanel();
    }

    void OnStatsEnhanceOver()
    {
        var isTap = Comps.mBtnBed.PressTime <= Comps.mBtnBed.m_LongPressDurationTime;
        if (Store.IsEquipmentEnhancePosLocked((int)Type, selectingPos)) return;
        if (Store.GetEquipmentEnhancePosNeedBreakCost((int)Type, selectingPos, 0) is (true, var equipLevel, var price))
        {
            if (!IsWaiting && Store.GetUsingEquipmentLevel(Type) >= equipLevel && !ShowCommonTipsEvent.CheckPropsAndSendEventMessage(price.Id, price.Num)) BreakThrough().Forget();
            return;
        }
        if (isTap)
        {
            var next = Level + enhancePreAddLevel;
            if (next >= Row.Stats.Count || ShowCommonTipsEvent.CheckPropsNumThenSendTips(PropsType.Gold, 0, enhancePreCost + Row.Stats[next][selectingPos].Cost - Unreported)) return;
            Pile(1, out _);
        }
        if (enhancePreAddLevel > 0 && !IsWaiting) Send(isTap).Forget();
    }

    /// <summary>What is piled up while an answer is awaited follows it.</summary>
    async Task Send(bool isTap)
    {
        var pile = sent = dropped;
        while (enhancePreAddLevel > 0 && !Comps.mBtnBed.IsDown)
        {
            var (levels, cost) = (enhancePreAddLevel, enhancePreCost);
            Report();
            var (error, _) = await EquipmentEnhanceService.Inst.RequestEquipmentEnhance(Type, selectingPos, levels);
            var isCurrent = pile == dropped;
            if (isCurrent && error == ErrorCode.None) (enhancePreAddLevel, enhancePreCost) = (enhancePreAddLevel - levels, enhancePreCost - cost);
            else if (isCurrent) Drop();
            CombineStatsUpdateEvent.SendEventMessage();
            if (!IsOpen) return;
            RefreshCells();
            RefreshPanel();
            if (pile != dropped) return;
            if (isTap) SounndPlayEvent.SendEventMessage(SoundType.CommonEnhance, 256);
            ShowGrowth();
        }
        sent = -1;
    }

    async Task BreakThrough()
    {
        var pile = sent = dropped;
        Report();
        var (error, _) = await EquipmentEnhanceService.Inst.RequestEquipmentEnhanceBreak(Type, selectingPos);
        if (pile == dropped) sent = -1;
        if (!IsOpen) return;
        RefreshCells();
        RefreshPanel();
        if (error != ErrorCode.None || pile != dropped) return;
        SounndPlayEvent.SendEventMessage(SoundType.CommonEnhanceAll);
        ShowGrowth();
        Effects.Play("breakthrough", Comps.mTransEffects, Comps.mTransEffects.WorldToLocal(SelectingStatsComps!.Root.WorldPosition));
    }

    /// <summary>The server must know the gold and the worn piece that this window counts with.</summary>
    static void Report()
    {
        if (Store.CombineOperates.Count > 0 || !Unreported.IsZero) Events.Send(new PreSettleMainLineEvent());
    }

    void ShowGrowth()
    {
        var cell = SelectingStatsComps!;
        cell.Show(enhancePreAddLevel);
        var value = cell.mTmpStatsValue.Node;
        Tween.Kill(value);
        value.LocalScale = new(1.5f);
        value.DoScale(1, 0.2).SetEase(Ease.OutBounce);
        AssetMgr.Inst.CreateUIEffect(enhanceEffPath, Comps.mTransEffPos, Comps.mTransEffPos.WorldPosition);
        AssetMgr.Inst.CreateUIEffect(enhanceGridEffPath, Comps.mTransEffects, cell.Root.WorldPosition);
    }
}
