/*
 * Ties each badge check to the things that can change its result. The constructor wraps the checks
 * in Deferred objects and files them by the item types they depend on; InitBadges then subscribes
 * to the events. A change of an item's count asks for the badges filed under its type, while an
 * unlock, a purchase or a new day asks for all of them. Other code asks through the public
 * methods. When a Deferred runs, its check reads the records and writes to the red dot tree with
 * the helpers at the end.
 */
using Buf;
using Cfg;
using Google.Protobuf;
using Halvost.UI;

namespace Halvost.Game;

// Which badges are lit follows from the records. Whoever changes a record asks for its badge; it is worked out once,
// in the next update.
public sealed partial class DataMgr
{
    /// <summary>
    /// Every badge made by Badge, so that RefreshAllRedDots reaches a new one without further work.
    /// </summary>
    readonly List<Deferred> badges = [];
    /// <summary>
    /// One type may serve several badges: Weapon leads to both gearBadge and bookBadge.
    /// </summary>
    readonly Dictionary<PropsType, List<Deferred>> badgesOfItem = [];
    readonly Deferred gearBadge, skillBadge, petBadge, leaderBadge, masteryBadge, bookBadge, researchBadge, traitBadge, relicBadge, decoBadge,
        stageBadge, adBadge, farmMallBadge, dailyBadge, mineDailyBadge, boomBadge, activityBadge, chapterBadge, secretShopBadge, passCardBadge,
        mailBadge, totalRechargeBadge;

    /// <summary>
    /// The types after a check are those whose count should bring it up again. If a check starts to
    /// depend on another item, its type belongs here, or a change of that count won't ask for the
    /// badge. Checks without types rely on the public methods and on RefreshAllRedDots.
    /// </summary>
    public DataMgr()
    {
        gearBadge = Badge(CheckGearBadge, PropsType.Weapon, PropsType.Armor);
        skillBadge = Badge(CheckSkillBadge, PropsType.Skill);
        petBadge = Badge(CheckPetBadge, PropsType.Pet);
        leaderBadge = Badge(CheckLeaderBadge, PropsType.Leader, PropsType.LeaderSkin, PropsType.Crystal, PropsType.Teardrop);
        masteryBadge = Badge(CheckMasteryBadge, PropsType.CP, PropsType.PP);
        bookBadge = Badge(CheckBookBadge, PropsType.Weapon, PropsType.Armor, PropsType.Skill, PropsType.Pet);
        researchBadge = Badge(CheckResearchBadge, PropsType.OreCube);
        traitBadge = Badge(CheckTraitBadge, PropsType.FlowerUncommon, PropsType.FlowerEpic, PropsType.FlowerMythic);
        relicBadge = Badge(CheckRelicBadge, PropsType.Relic, PropsType.RelicCoin);
        decoBadge = Badge(CheckDecoBadge, PropsType.Head, PropsType.HeadBox, PropsType.PlayerTitle);
        stageBadge = Badge(CheckStageBadge, PropsType.GemKey, PropsType.GoldKey, PropsType.RelicKey, PropsType.TraitKey);
        adBadge = Badge(CheckAdBadge, PropsType.Gem, PropsType.MagicGearTicket, PropsType.SkillTicket, PropsType.PetTicket);
        farmMallBadge = Badge(CheckFarmMallBadge);
        dailyBadge = Badge(CheckDailyBadge);
        mineDailyBadge = Badge(CheckMineDailyBadge);
        boomBadge = Badge(CheckBoomBadge);
        activityBadge = Badge(CheckActivityBadge);
        chapterBadge = Badge(CheckChapterBadge);
        secretShopBadge = Badge(CheckSecretShopBadge);
        passCardBadge = Badge(CheckPassCardBadge, PropsType.PremiumPass, PropsType.PremiumPassPlus);
        mailBadge = Badge(CheckMailBadge);
        totalRechargeBadge = Badge(CheckTotalRechargeBadge);
    }

    Deferred Badge(Action check, params ReadOnlySpan<PropsType> items)
    {
        var badge = new Deferred(() =>
        {
            // Tested when the check runs and not when it is asked for, as the red dot manager may
            // not exist at that time. The run is then skipped, and the badge has to be asked for
            // again.
            if (RedDotMgr.Exists) check();
        });
        badges.Add(badge);
        foreach (var item in items)
        {
            // The first badge of a type creates the list and later ones join it. For Weapon,
            // gearBadge starts the list and bookBadge is added to it.
            if (!badgesOfItem.TryGetValue(item, out var list)) badgesOfItem[item] = list = [];
            list.Add(badge);
        }
        return badge;
    }

    /// <summary>After a login: everything may be different.</summary>
    void InitBadges()
    {
        Hear<PropsNumUpdateEvent>(OnBadgeItem);
        Hear<SystemUnLockChange>(OnBadgeSystem);
        Hear<ShopItemBuySuccessEvent>(OnBadgeShop);
        // The day's change comes as a network message and not as an event, hence the different way
        // to subscribe and the unused message in OnBadgeDay.
        NetworkMgr.Inst.AddMsgListener(Msg.S2CMsgOnlineCrossDayUpdate, OnBadgeDay);
        RefreshAllRedDots();
    }

    public void RefreshAllRedDots()
    {
        // Only asks; no check runs inside this loop.
        foreach (var badge in badges) badge.Ask();
    }

    void OnBadgeItem(PropsNumUpdateEvent e)
    {
        // Many items have no bearing on a badge, and for those there is no list and nothing to do.
        if (!badgesOfItem.TryGetValue(e.Cfg.Type, out var list)) return;
        foreach (var badge in list) badge.Ask();
    }

    /// <summary>
    /// An unlock changes what IsOpen answers in checks of very different badges, so the whole set
    /// is asked for instead of a chosen few.
    /// </summary>
    void OnBadgeSystem(SystemUnLockChange e) => RefreshAllRedDots();
    void OnBadgeShop(ShopItemBuySuccessEvent e) => RefreshAllRedDots();
    void OnBadgeDay(IMessage? message) => RefreshAllRedDots();

    // ---- for those who change records ----

    public void RefEquipRedPoint() => gearBadge.Ask();
    public void RefreshSkillRedDot() => skillBadge.Ask();
    public void RefreshPetRedDot() => petBadge.Ask();
    public void RefreshLeaderUpgradeRedDots() => leaderBadge.Ask();
    public void RefreshMasteryRedDot() => masteryBadge.Ask();
    public void RefPictorialBookRedPoint() => bookBadge.Ask();
    public void RefReSearchRedPoint() => researchBadge.Ask();
    public void RefTraitRedPoint() => traitBadge.Ask();
    public void RefreshRelicRedDot() => relicBadge.Ask();
    public void RefreshStageRedDots() => stageBadge.Ask();

    /// <summary>
    /// Covers the farm shop too, whose badge is filed under no item type and so isn't brought up by
    /// a change of counts.
    /// </summary>
    public void RefAdRedPoint()
    {
        adBadge.Ask();
        farmMallBadge.Ask();
    }

    public void RefFarmMallRedPoint() => farmMallBadge.Ask();
    public void RefAssignmentDailyRedPoint() => dailyBadge.Ask();
    public void RefAssignmentMineDailyRedPoint() => mineDailyBadge.Ask();
    public void RefAssignmentBoomRedPoint() => boomBadge.Ask();
    public void RefActivityRedPoint() => activityBadge.Ask();
    public void CheckChapterGiftRedPoint() => chapterBadge.Ask();
    public void RefSecretShopRedPoint() => secretShopBadge.Ask();
    public void RefPassCardRedPoint() => passCardBadge.Ask();
    public void RefMailRedPoint() => mailBadge.Ask();
    public void RefreshTotalRechargeRedDots() => totalRechargeBadge.Ask();

    // ---- for the checks ----

    static bool IsOpen(SystemUnLockType system) => !SystemUnLockMgr.Inst.CheckSystemIsLocked(system);

    /// <summary>
    /// For nodes that have a single kind of sign. It has to be called with false as well, since
    /// that is what puts a badge out.
    /// </summary>
    static void Show(string node, bool isShown, RedDotType type = RedDotType.RedDot) => RedDotMgr.Inst.SetRedDotNode(node, isShown, type);

    /// <summary>Shows the one kind, or none at all.</summary>
    static void ShowOnly(string node, RedDotType? type)
    {
        // The reset comes first because a node may change its kind between two runs. Going from Ad
        // to RedDot, the old sign would otherwise not be taken back. With null the node simply
        // stays reset.
        RedDotMgr.Inst.ResetRedDotNode(node);
        if (type is { } kind) RedDotMgr.Inst.ShowRedDotNode(node, kind);
    }

    /// <summary>The name of a node that comes with the data.</summary>
    static string Node(string parent, string name)
    {
        // The node is looked up by name alone, so names must be unique in the whole tree, and the
        // parent matters only on the first call. The name is returned so that a call can stand as
        // an argument of Show or of another Node.
        if (!RedDotMgr.Inst.HasRedDotNode(name)) RedDotMgr.Inst.AddRedDotNode(parent, name);
        return name;
    }
}
