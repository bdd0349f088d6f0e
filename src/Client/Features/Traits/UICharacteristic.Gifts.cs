namespace Halvost.UI;

// Gifts, one by one or by themselves.
public sealed partial class UICharacteristic
{
    const int PreciousTip = 5025009;

    enum Gift { Given, Precious, Refused }

    bool isGiving;

    /// <summary>Grows with each automatic run and with its end: whoever finds another number stops.</summary>
    int autoRun;

    void SetAutoStopBtn(bool show)
    {
        Comps.mBtnStopAuto.Node.SetActive(show);
        Comps.mBtnChange.Node.SetActive(!show);
        Comps.mBtnVip.Node.SetActive(!show);
    }

    /// <summary>Says why when there is nothing to give, or nothing to give it for.</summary>
    bool CanGive()
    {
        var tip = !CanPay(Selected) ? NotEnoughTip : Traits.IsAllLockEntry(Selected) ? AllLockedTip : 0;
        if (tip != 0) ShowCommonTipsEvent.SendEventMessage(tip);
        return tip == 0;
    }

    async Task<Gift> OnBtnChangeClicked()
    {
        // A finger that is too quick must not roll away what it has not seen yet.
        if (isGiving || !CanGive()) return Gift.Refused;
        var (kind, before) = (Selected, Traits.GetLvAndExp(SelectedExp).Level);
        isGiving = true;
        var result = await Traits.RequestTraitEntryLucky(kind);
        isGiving = false;
        if (!result.Ok) return Gift.Refused;
        if (kind == Selected) ShowGift(result.Reply!, before);
        return result.Reply!.TraitInfo.EntryInfo.Any(entry => IsPrecious(kind, entry)) ? Gift.Precious : Gift.Given;
    }

    /// <summary>What a gift has brought, and not what was kept from it.</summary>
    static bool IsPrecious(PropsType kind, TraitEntry entry) =>
        entry.Status == TraitGifts.Free && HasTipOrStop(kind, TableMgr.Tables.TbTraitEntry.Get(entry.Id).QualityInterval[entry.QualifyIndex].Quality);

    /// <summary>Whether the grade is worth a look before it is rolled away.</summary>
    static bool HasTipOrStop(PropsType kind, Quality quality) => Common.TraitEntryAutoPause.GetValueOrDefault(kind)?.Any(grade => grade <= quality) == true;

    void ShowGift(S2CTraitGiveGift gift, int levelBefore)
    {
        RefEntry();
        RefProps();
        gift.DropDatas.Handler(Comps.mImgBtnChangePropCount.Node);
        Comps.mTransEffFairyGift.SetActive(true);
        Comps.mDAnimEffFairyGift.Restart();
        Comps.mDAnimJoy.Restart();
        var cells = Comps.mItemCharacteristicEntryCompsCharacteristicEntryList;
        var isPrecious = false;
        for (var i = 0; i < cells.Count && i < gift.TraitInfo.EntryInfo.Count; i++)
        {
            var entry = gift.TraitInfo.EntryInfo[i];
            if (entry.Status == TraitGifts.Free) cells[i].mDAnimRoll.Restart();
            cells[i].mDAnimPrecious.Node.SetActive(IsPrecious(Selected, entry));
            if (!IsPrecious(Selected, entry)) continue;
            cells[i].mDAnimPrecious.Restart();
            isPrecious = true;
        }
        if (isPrecious) SounndPlayEvent.SendEventMessage(SoundType.CommonRewardAppear);
        if (Traits.GetLvAndExp(SelectedExp).Level == levelBefore) return;
        Comps.mDAnimLevelUp.Node.SetActive(true);
        Comps.mDAnimLevelUp.Restart();
        SounndPlayEvent.SendEventMessage(SoundType.CommonEnhance);
    }

    // ---- by themselves ----

    void OnBtnVipClicked()
    {
        if (!DataMgr.Inst.IsBuyVipCard())
        {
            if (UISecretShop.OpenCards()) Leave();
            return;
        }
        if (CanGive()) UniWindowHelper.OpenWindowAsync(new UICharacteristicTip.Args(Selected, () => AutoRefEntry().Forget()));
    }

    void StopAuto()
    {
        autoRun++;
        SetAutoStopBtn(false);
    }

    /// <summary>Gives until something precious comes, the flowers run out, or somebody stops it.</summary>
    async Task AutoRefEntry()
    {
        var run = ++autoRun;
        SetAutoStopBtn(true);
        while (run == autoRun)
        {
            // The next one waits for the answer, and for the eye.
            var next = Time.UnscaledNow + Common.TraitLuckyInterval / 1000.0;
            // One from before may still be on its way.
            await Tasks.WaitUntil(() => !isGiving);
            if (run != autoRun) return;
            var gift = await OnBtnChangeClicked();
            if (run != autoRun) return;
            if (gift != Gift.Given)
            {
                if (gift == Gift.Precious) ShowCommonTipsEvent.SendEventMessage(PreciousTip);
                StopAuto();
                return;
            }
            await Tasks.DelayUnscaled(Math.Max(0, next - Time.UnscaledNow));
        }
    }
}
