namespace Halvost.UI;

/// <summary>What comes unasked, in the order in which it comes.</summary>
public enum Greeting
{
    Gift,
    /// <summary>What a ranking or a stage has brought.</summary>
    Prize,
    /// <summary>Only once idle income is claimed, too.</summary>
    Sale,
}

public sealed partial class WindowPopupMgr
{
    /// <summary>For which a page that was offered rests.</summary>
    const int RestDays = 7;

    static readonly (string Key, Func<WindowArgs?> Due)[] sales =
    [
        ("OfferedPass", () => IsOpen(SystemUnLockType.PassCard) && DataMgr.Inst.GetPassCardEndTime() > 0 && !DataMgr.Inst.IsBuyPassCard() ? new WindowArgs(typeof(UIPassCard)) : null),
        ("OfferedFirstCharge", () => FirstChargeService.Inst.FirstOnOffer is var pack and >= 0 ? new UIFirstCharge.Args(pack) : null),
        ("OfferedMergeCard", () => IsOpen(SystemUnLockType.PremiumMergeCard) && !DataMgr.Inst.HasHighAutoMergeAdv() ? new WindowArgs(typeof(UIAutoMergeAdvPack)) : null),
    ];

    /// <summary>Greets a player who comes in, begins a day, or has opened a system: with today's gift, and one page a day of what is sold.</summary>
    public void TryPushPopupWindows()
    {
        PushOffer(SignIn, Greeting.Gift);
        PushOffer(TodaysSale, Greeting.Sale);
    }

    static WindowArgs? SignIn() => Daily7Service.Inst.IsShowDaily7() ? new WindowArgs(typeof(UIDaily)) : null;

    /// <summary>The one that has not been seen for longest, new ones first.</summary>
    static WindowArgs? TodaysSale()
    {
        var today = (int)GameCalendar.DayNumber(TimeHelper.GetTimeStamp());
        var seen = sales.Select(static sale => LocalDataMgr.Inst.GetInt(sale.Key, 0, false)).ToList();
        if (seen.Contains(today)) return null;
        foreach (var (day, (key, due)) in seen.Zip(sales).OrderBy(static sale => sale.First))
        {
            // A day to come is one of a clock that was ahead.
            if (Math.Abs(today - day) < RestDays || due() is not { } window) continue;
            LocalDataMgr.Inst.SetInt(key, today, false);
            return window;
        }
        return null;
    }

    /// <summary>Seconds without a touch. Sooner the next one, meant for the home screen, would hit the page.</summary>
    const double Leisure = 4;

    static bool MaySell => !IsIncomeWaiting && Input.StillSeconds >= Leisure;

    static bool IsIncomeWaiting => IsOpen(SystemUnLockType.OfflineReward) && DataMgr.Inst.GetOfflineTime() >= TableMgr.Tables.TbCommon.Data.OfflineRewardTime;

    static bool IsOpen(SystemUnLockType system) => !SystemUnLockMgr.Inst.CheckSystemIsLocked(system);
}
