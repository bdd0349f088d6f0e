/*
 * Works out the badges of the daily shop, summons, turntable, farm shop, secret shop, season pass
 * and recharge rewards. Each check reads what is open, what can still be bought or claimed and
 * which cards are owned, then sets its nodes with Show. Where only the waiting time of a video
 * stands in the way, CheckAdBadge and CanSummon ask the shared ad badge to run again later. The
 * other checks here set no timer, so they run when their badge is asked for.
 */
using System.Globalization;
using Cfg;
using Halvost.UI;

namespace Halvost.Game;

// Badges of the shops: free offers, summons, cards, passes.
public sealed partial class DataMgr
{
    /// <summary>
    /// Values of SubPage within the secret shop. Each page has a badge of its own, and IsFree looks
    /// for free goods by the same number.
    /// </summary>
    const int secretDay = 1, secretTotal = 2, secretCard = 4;

    void CheckAdBadge()
    {
        var isOpen = IsOpen(SystemUnLockType.Shop);
        // Only the first item with price 0 on the daily page is looked at. If there is none, the
        // pattern fails and the badge is off.
        Show(RedDotMgr.ShopDay, isOpen && TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.Daily).FirstOrDefault(i => i.Price == 0) is { } free && ShopAllowBuy(free));
        Show(RedDotMgr.ShopGetAd, isOpen && CanSummon());

        var hasTurn = IsOpen(SystemUnLockType.Turntable) && GetTurntableCnt() > 0;
        // When GetAd has nothing to give, the wait counts as 0 and a turn lights the badge at
        // once. A wait of 1 or more keeps it dark and asks for another run after that time.
        var wait = hasTurn && GetAd(AdType.LotteryTurntable, out _, out _, out _, out var next) ? next : 0;
        if (wait >= 1) adBadge.AskIn(wait);
        Show(RedDotMgr.Turntable, hasTurn && wait < 1);
    }

    /// <summary>A ticket is there, or with the week card a free summon.</summary>
    bool CanSummon()
    {
        // Collects the shortest wait among the summons that only lack time. Waits of 300 and 120
        // lead to one run in 120. MaxValue means that nobody waits, and then no run is asked for.
        var soonest = int.MaxValue;
        foreach (var (system, ticket, ad) in summons)
        {
            if (!IsOpen(system)) continue;
            if (GetPropsNum(ticket).Sign > 0) return true;
            // A free summon needs the week card, an ad record and uses left below the limit. The
            // order matters: cfg is read only after GetAd has returned true.
            if (!IsBuyWeekCard() || !GetAd(ad, out var cfg, out var used, out _, out var next) || used >= cfg!.AdTimesLimit) continue;
            if (next < 1) return true;
            soonest = Math.Min(soonest, next);
        }
        if (soonest < int.MaxValue) adBadge.AskIn(soonest);
        return false;
    }

    /// <summary>
    /// Each row joins a system with its ticket and its video. A summon that is ready ends the
    /// search, so the rows after it are not examined.
    /// </summary>
    static readonly (SystemUnLockType, PropsType, AdType)[] summons =
    [
        (SystemUnLockType.GearSummon, PropsType.MagicGearTicket, AdType.ShopEquip),
        (SystemUnLockType.SkillSummon, PropsType.SkillTicket, AdType.ShopSkill),
        (SystemUnLockType.PetSummon, PropsType.PetTicket, AdType.ShopPet),
    ];

    /// <summary>
    /// In the second kind, element 1 of PriceDes names the offer before. If it holds 204, this
    /// offer stays dark as long as 204 can be bought. A missing element, 0 or an id without a row
    /// holds nothing back.
    /// </summary>
    void CheckFarmMallBadge()
    {
        var (isOpen, goods) = (IsOpen(SystemUnLockType.FlowerRoom), TableMgr.Tables.TbShopItem);
        Show(RedDotMgr.FarmShopPageMall, isOpen && goods.OfPage(ShopItemPage.FarmDay).Any(i => i.BuyType == ShopBuyType.Free && ShopAllowBuy(i)));
        // The offers of the second kind follow one another: each opens when the one before it is sold out.
        Show(RedDotMgr.FarmShopPageVip, isOpen && goods.OfPage(ShopItemPage.FarmVip).Any(i => i.BuyType == ShopBuyType.Free && ShopAllowBuy(i) &&
            (i.SubPage == 0 || i.SubPage == 1 && !(i.PriceDes.ElementAtOrDefault(1) is var before and > 0 && goods.GetOrDefault(before) is { } earlier && ShopAllowBuy(earlier)))));
    }

    void CheckSecretShopBadge()
    {
        var (goods, common) = (TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.SecretShop), TableMgr.Tables.TbCommon.Data);
        var isOpen = IsOpen(SystemUnLockType.SecretShop);
        bool IsFree(int subPage) => goods.Any(i => i.SubPage == subPage && i.BuyType == ShopBuyType.Free && ShopAllowBuy(i));
        // A free gift is enough by itself. The other goods of the page count only while
        // IsAllowIapDayGiftCnt(0) holds, and SecretShopItemIdDaily60 is left out of them.
        Show(RedDotMgr.SecretShopDay, isOpen && (IsFree(secretDay) ||
            IsAllowIapDayGiftCnt(0) && goods.Any(i => i.SubPage == secretDay && i.Id != common.SecretShopItemIdDaily60 && ShopAllowBuy(i))));
        // A count of 3 brings the rows for days 1 to 3 into question, and each must still be
        // allowed to be claimed.
        Show(RedDotMgr.SecretShopTotal, isOpen && (IsFree(secretTotal) ||
            TableMgr.Tables.TbIapTotal.DataList.Exists(r => r.Day <= GetIapTotal6Cnt() && IsAllowIapTotalDayReward(r.Day))));
        // Each card is paired with its own daily reward, so owning one card doesn't light the
        // badge for another's reward.
        Show(RedDotMgr.SecretShopCard, isOpen && (IsFree(secretCard) || IsBuyVipCard() && IsAllowRecVipCardDayReward() ||
            IsBuyMonthCard() && IsAllowRecMonthCardDayReward() || IsBuyWeekCard() && IsAllowRecWeekCardDayReward()));
    }

    /// <summary>Seconds left of the season.</summary>
    public int GetPassCardEndTime() => (int)Math.Max(0, Data.PassCardData.EndTime - TimeHelper.GetTimeStamp());

    void CheckPassCardBadge()
    {
        // Once the season has less than a second left it counts as closed, and both tabs go dark
        // even if rewards were not taken.
        var (isOpen, owned, card) = (IsOpen(SystemUnLockType.PassCard) && GetPassCardEndTime() >= 1, IsBuyPassCard(), Data.PassCardData);
        // A quest whose id has no row is skipped. One that isn't free to claim also needs the pass
        // to be owned.
        Show(RedDotMgr.PassCardTabQuest, isOpen && card.Quest.Any(q => !q.Value.IsReceive && TableMgr.Tables.TbPassCardQuest.GetOrDefault(q.Key) is { } quest &&
            q.Value.Assignments >= quest.NumRequire && (owned || quest.ReceiveType == PassCardType.None)));
        var level = isOpen ? card.Lv : 0;
        // At level 5 with the free reward of level 3 taken and its paid one not, that row lights
        // the badge only for an owner of the pass.
        Show(RedDotMgr.PassCardTabReward, isOpen && TableMgr.Tables.TbPassCard.DataList.Exists(r =>
            r.Level <= level && (!card.NoneReward.Contains(r.Level) || owned && !card.IapReward.Contains(r.Level))));
    }

    /// <summary>
    /// The invariant culture keeps the name the same under any language setting; the name is the
    /// key by which the node is found. An amount of 30 gives "TotalRechargeRewards_30".
    /// </summary>
    public static string GetTotalRechargeRewardsRedDotName(int amount) => string.Create(CultureInfo.InvariantCulture, $"TotalRechargeRewards_{amount}");

    void CheckTotalRechargeBadge()
    {
        var data = Data.TotalRechargeData;
        // An end of 0 means no end. Otherwise the activity is already closed in the second of
        // EndTimeStamp itself.
        var isOpen = IsOpen(SystemUnLockType.TotalRecharge) && (data.EndTimeStamp == 0 || TimeHelper.GetTimeStamp() < data.EndTimeStamp);
        Show(RedDotMgr.ActivityTotalRechargeFreeItem, isOpen && !data.GotDailyFreeItem);
        var paid = GetTotalIapNum();
        foreach (var amount in TableMgr.Tables.TbTotalChargeRewards.Data.Rewards.Keys)
            Show(Node(RedDotMgr.ActivityTotalRecharge, GetTotalRechargeRewardsRedDotName(amount)), isOpen && paid >= amount && !data.ReceivedRewards.Contains(amount));
    }
}
