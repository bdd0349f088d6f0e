namespace Halvost.UI;

// Gifts, one by one or by themselves.
public sealed partial class UICharacteristic
{
    const int PreciousTip = 5025009;

    /// <summary>Of a line; its grade is stamped in the middle of the next one's.</summary>
    const double TurnSeconds = 0.12;

    /// <summary>After a precious line, in which nothing rolls it away: first it has to be seen.</summary>
    const double PreciousSeconds = 1;

    enum Gift { Given, Precious, Refused }

    bool isGiving, isHasty;
    double preciousAt = double.NegativeInfinity;

    bool IsMarvelling => Time.UnscaledNow - preciousAt < PreciousSeconds;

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
        if (ShowCommonTipsEvent.CheckPropsNumThenSendTips(Selected, 0, PriceOf(Selected))) return false;
        if (!Traits.IsAllLockEntry(Selected)) return true;
        ShowCommonTipsEvent.SendEventMessage(AllLockedTip);
        return false;
    }

    async Task<Gift> OnBtnChangeClicked(bool byItself = false)
    {
        // A finger that is too quick must not roll away what it has not seen yet: it turns the rest at once.
        isHasty = isGiving;
        if (isGiving || IsMarvelling || !CanGive()) return Gift.Refused;
        var (kind, tellPower) = (Selected, UITips.HoldPower());
        isGiving = true;
        try
        {
            var result = await Traits.RequestTraitEntryLucky(kind);
            if (!result.Ok) return Gift.Refused;
            if (kind == Selected) await ShowGift(result.Reply!, byItself);
            return result.Reply!.TraitInfo.EntryInfo.Any(entry => IsPrecious(kind, entry)) ? Gift.Precious : Gift.Given;
        }
        finally
        {
            isGiving = false;
            tellPower();
            if (IsOpen) RefLevel();
        }
    }

    /// <summary>What a gift has brought, and not what was kept from it.</summary>
    static bool IsPrecious(PropsType kind, TraitEntry entry) =>
        entry.Status == TraitGifts.Free && HasTipOrStop(kind, TableMgr.Tables.TbTraitEntry.Get(entry.Id).QualityInterval[entry.QualifyIndex].Quality);

    /// <summary>Whether the grade is worth a look before it is rolled away.</summary>
    static bool HasTipOrStop(PropsType kind, Quality quality) => Common.TraitEntryAutoPause.GetValueOrDefault(kind)?.Any(grade => grade <= quality) == true;

    async Task ShowGift(S2CTraitGiveGift gift, bool byItself)
    {
        Comps.mTransEffFairyGift.SetActive(true);
        Comps.mDAnimEffFairyGift.Restart();
        Comps.mDAnimJoy.Restart();
        await Turn(Selected, byItself);
        // The last grade is stamped.
        if (!byItself) await Tasks.DelayUnscaled(TurnSeconds);
        // What the hero has been given makes his heart grow.
        if (IsOpen) gift.DropDatas.Handler(Comps.mSpineLeader.Node);
    }

    /// <summary>Line by line, each with its grade last; all at once when gifts come by themselves.</summary>
    async Task Turn(PropsType kind, bool together)
    {
        var cells = Comps.mItemCharacteristicEntryCompsCharacteristicEntryList;
        var entries = Traits.InfoOf(kind).EntryInfo;
        int[] free = [.. Enumerable.Range(0, Math.Min(cells.Count, entries.Count)).Where(i => entries[i].Status == TraitGifts.Free)];
        while (free.Length > 0)
        {
            var turning = together || isHasty ? free : free[..1];
            free = free[turning.Length..];
            foreach (var i in turning) cells[i].mDAnimRoll.Restart();
            await Tasks.DelayUnscaled(TurnSeconds / 2);
            if (!IsOpen || kind != Selected) return;
            foreach (var i in turning) ShowEntry(i);
            await Tasks.DelayUnscaled(TurnSeconds / 2);
            if (!IsOpen || kind != Selected) return;
            var precious = Array.FindAll(turning, i => IsPrecious(kind, entries[i]));
            if (precious.Length == 0) continue;
            foreach (var i in precious)
            {
                cells[i].mDAnimPrecious.Node.SetActive(true);
                cells[i].mDAnimPrecious.Restart();
            }
            SounndPlayEvent.SendEventMessage(SoundType.CommonRewardAppear);
            preciousAt = Time.UnscaledNow;
        }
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
            await Tasks.WaitUntil(() => !isGiving && !IsMarvelling);
            if (run != autoRun) return;
            var gift = await OnBtnChangeClicked(byItself: true);
            if (run != autoRun) return;
            if (gift != Gift.Given)
            {
                if (gift == Gift.Precious) ShowCommonTipsEvent.SendGoodNews(PreciousTip);
                StopAuto();
                return;
            }
            await Tasks.DelayUnscaled(Math.Max(0, next - Time.UnscaledNow));
        }
    }
}
