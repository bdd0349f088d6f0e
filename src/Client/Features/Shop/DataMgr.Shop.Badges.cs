namespace Halvost.Game;

public sealed partial class DataMgr
{
    const int secretDay = 1, secretTotal = 2, secretCard = 4, rowsBeforeDiscounts = 2;

    public void RefAdRedPoint()
    {
        Badge(CheckAdBadge).Ask();
        RefFarmMallRedPoint();
    }

    [Badge(PropsType.Gem, PropsType.MagicGearTicket, PropsType.SkillTicket, PropsType.PetTicket)]
    void CheckAdBadge()
    {
        var isOpen = IsOpen(SystemUnLockType.Shop);
        Show(RedDotMgr.ShopDay, isOpen && TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.Daily).FirstOrDefault(i => i.Price == 0) is { } free && ShopAllowBuy(free));
        Show(RedDotMgr.ShopGetAd, isOpen && CanSummon());

        var hasTurn = IsOpen(SystemUnLockType.Turntable) && GetTurntableCnt() > 0;
        var wait = hasTurn && GetAd(AdType.LotteryTurntable, out _, out _, out _, out var next) ? next : 0;
        if (wait >= 1) Badge(CheckAdBadge).AskIn(wait);
        Show(RedDotMgr.Turntable, hasTurn && wait < 1);
    }

    /// <summary>A ticket is there, or with the week card a free summon.</summary>
    bool CanSummon()
    {
        var soonest = int.MaxValue;
        foreach (var (system, ticket, ad) in summons)
        {
            if (!IsOpen(system)) continue;
            if (GetPropsNum(ticket).Sign > 0) return true;
            if (!IsBuyWeekCard() || !GetAd(ad, out var cfg, out var used, out _, out var next) || used >= cfg!.AdTimesLimit) continue;
            if (next < 1) return true;
            soonest = Math.Min(soonest, next);
        }
        if (soonest < int.MaxValue) Badge(CheckAdBadge).AskIn(soonest);
        return false;
    }

    static readonly (SystemUnLockType, PropsType, AdType)[] summons =
    [
        (SystemUnLockType.GearSummon, PropsType.MagicGearTicket, AdType.ShopEquip),
        (SystemUnLockType.SkillSummon, PropsType.SkillTicket, AdType.ShopSkill),
        (SystemUnLockType.PetSummon, PropsType.PetTicket, AdType.ShopPet),
    ];

    public void RefSecretShopRedPoint() => Badge(CheckSecretShopBadge).Ask();

    [Badge]
    void CheckSecretShopBadge()
    {
        var goods = TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.SecretShop);
        var isOpen = IsOpen(SystemUnLockType.SecretShop);
        bool IsFree(int subPage) => goods.Any(i => i.SubPage == subPage && i.BuyType == ShopBuyType.Free && ShopAllowBuy(i));
        Show(RedDotMgr.SecretShopDay, isOpen && (IsFree(secretDay) ||
            goods.Where(i => i.SubPage == secretDay).Skip(rowsBeforeDiscounts).Where((i, place) => IsAllowIapDayGiftCnt(place) && ShopAllowBuy(i)).Any()));
        Show(RedDotMgr.SecretShopTotal, isOpen && (IsFree(secretTotal) ||
            TableMgr.Tables.TbIapTotal.DataList.Exists(r => r.Day <= GetIapTotal6Cnt() && IsAllowIapTotalDayReward(r.Day))));
        Show(RedDotMgr.SecretShopCard, isOpen && (IsFree(secretCard) || IsBuyVipCard() && IsAllowRecVipCardDayReward() ||
            IsBuyMonthCard() && IsAllowRecMonthCardDayReward() || IsBuyWeekCard() && IsAllowRecWeekCardDayReward()));
    }

    public void RefFundRedpoint() => Badge(CheckFundBadge).Ask();

    [Badge]
    void CheckFundBadge() => Show(RedDotMgr.Fund, IsOpen(SystemUnLockType.GrowthFund) && TableMgr.Tables.TbFund.DataList.Exists(FundSystems.CanClaim));
}
