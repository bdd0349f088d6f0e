/*
 * Checks the one row of TbCommon, first alone and then against the tables that repeat or use its
 * values. Check puts the row into the field all before anything else, since Must and the passes
 * read it from there. Length, Keys and Same each turn one kind of comparison into a call of Must,
 * which reports against that row. A setting that is copied from the shop or the ads has to be
 * changed in both places, or CheckCopies reports it.
 */
namespace Halvost.Content.Tables;

/// <summary>The settings: lists that windows index without looking at their length, numbers that something divides by.</summary>
sealed class SettingsRules : TableRules
{
    /// <summary>
    /// Empty until Check fills it, so no helper may run before that.
    /// </summary>
    CfgCommon all = null!;

    protected override void Check()
    {
        all = Tables.TbCommon.Data;
        Must(all is { GuideEnable: true, WeaponSkillEnable: true }, "lessons and gear skills must be on");
        Must(all is { ReleaseAddress.Length: > 0, ReleasePort: > 0, NoticeUrl.Length: > 0 }, "there is no server to connect to");
        CheckLengths();
        CheckKeys();
        CheckCopies();
        CheckNumbers();
    }

    /// <summary>
    /// Ties each message to the settings row, so that the callers give just the condition and the
    /// text.
    /// </summary>
    void Must(bool holds, string what) => Expect(holds, all, what);

    void CheckLengths()
    {
        // The lengths must match exactly: an entry too many is reported just like one too few.
        Length(nameof(all.TurnTable), all.TurnTable.Count, 8);
        Length(nameof(all.Daily7), all.Daily7.Count, 7);
        Length(nameof(all.SkillSiteUnlockStageIds), all.SkillSiteUnlockStageIds.Count, 6);
        Length(nameof(all.PetSiteUnlockStageIds), all.PetSiteUnlockStageIds.Count, 5);
        Length(nameof(all.PetDeltaPos), all.PetDeltaPos.Count, 5);
        Length(nameof(all.TraitEntryUnlock), all.TraitEntryUnlock.Count, 5);
        Length(nameof(all.AdBuffShopIds), all.AdBuffShopIds.Count, 3);
        Length(nameof(all.AdBuffTimeAddition), all.AdBuffTimeAddition.Count, 3);
        Length(nameof(all.AdBuffCostGemSub), all.AdBuffCostGemSub.Count, 3);
        Length(nameof(all.AdBuffHighAddition), all.AdBuffHighAddition.Count, 3);
        Length(nameof(all.GuildGemBuildCostIncre), all.GuildGemBuildCostIncre.Count, 2);
        // The second half runs only when there is an offer, so an empty list is reported and not
        // indexed.
        Must(all.ShopGifts.Count > 0 && all.ShopGifts[0].Items.Count > 0, "ShopGifts needs an offer");
        Must(all.RankPowerDailyReward.Count > 0, "RankPowerDailyReward needs an entry");
        Must(all.LeaderDialogs.Count > 0 && all.PetDialogs.Count > 0 && all.OtherSideDialogs.Count > 0, "each side needs something to say");
        foreach (var (name, slots) in (ReadOnlySpan<(string, List<int>)>)[(nameof(all.SkillSiteUnlockStageIds), all.SkillSiteUnlockStageIds), (nameof(all.PetSiteUnlockStageIds), all.PetSiteUnlockStageIds)])
        {
            Must(Rises(slots), $"{name} must rise");
            // An entry of 12 asks for a row of stage 13, so the last main stage cannot be used as
            // an entry.
            Must(slots.TrueForAll(stage => Tables.TbMainStage.GetOrDefault(stage + 1) is not null), $"{name}: the stage after each entry is named in a tip and must exist");
        }
    }

    void Length(string name, int count, int wanted) => Must(count == wanted, $"{name} has {count} entries instead of {wanted}");

    void CheckKeys()
    {
        // Enum.GetValues sorts by value, so Skip(1) leaves out the lowest member. A member added
        // to StageType or RarityType above it needs a key here too.
        Keys(nameof(all.DungeonFreeNum), all.DungeonFreeNum.Keys, [.. Enum.GetValues<StageType>().Skip(1)]);
        Keys(nameof(all.RariyColors), all.RariyColors.Keys, [.. Enum.GetValues<RarityType>().Skip(1)]);
        Keys(nameof(all.AdBuffStats), all.AdBuffStats.Keys, AdType.BattleBuffHp, AdType.BattleBuffAtk, AdType.BattleBuffCd);
        Keys(nameof(all.TraitConsume), all.TraitConsume.Keys, PropsType.FlowerUncommon, PropsType.FlowerEpic, PropsType.FlowerMythic);
        Keys(nameof(all.TraitTitle), all.TraitTitle.Keys, PropsType.FlowerUncommon, PropsType.FlowerEpic, PropsType.FlowerMythic);
        // Goes through the flowers that are in the map; one that is missing was already reported
        // by Keys.
        foreach (var (flower, prices) in all.TraitConsume)
            Length($"TraitConsume {flower}", prices.Count, 6);
        foreach (var (flower, texts) in all.TraitTitle)
            Length($"TraitTitle {flower}", texts.Count, 2);

        Must(all.ArenaGiftIds.Count is 2 or 3, "ArenaGiftIds needs 2 or 3 entries");
        foreach (var gift in all.ArenaGiftIds)
            Must(all.ArenaGiftScoreAddition.ContainsKey(gift) && all.ArenaGiftCoinAddition.ContainsKey(gift) && all.ArenaGiftDayRec.ContainsKey(gift), $"arena gift {gift} must be in all three maps");
    }

    void Keys<T>(string name, IEnumerable<T> keys, params T[] wanted)
    {
        // Looks in one direction: a wanted key that is absent gives a message of its own, while
        // surplus keys pass.
        foreach (var key in wanted.Except(keys))
            Must(false, $"{name} has no {key}");
    }

    void CheckNumbers()
    {
        // Kind gives null for an item that does not exist, so these four checks cover a missing
        // item as well as one of the wrong kind.
        Must(Kind(all.PassCardExpId) == PropsType.DragonCrystal, "PassCardExpId must be the DragonCrystal item");
        Must(Kind(all.LeaderUpgradeCostId) == PropsType.Crystal, "LeaderUpgradeCostId must be the Crystal item");
        Must(Kind(all.LeaderBreakCostId) == PropsType.Teardrop, "LeaderBreakCostId must be the Teardrop item");
        Must(Kind(all.FirstBuyReward.DropsId) == PropsType.Leader, "FirstBuyReward must be a leader");
        foreach (var item in new[] { all.WaterCost, all.VistiCost, all.AdBuffProp })
            Must(Tables.TbProps.Get(item.Id).Index == 0, $"item {item.Id} is asked for by kind alone and must have Index 0");
        // Takes the ids in table order, because the cards are known by their place: moving a row
        // within this part of the shop changes which card stands where.
        var cards = Tables.TbShopItem.DataList.Where(s => s is { Page: ShopItemPage.SecretShop, SubPage: 4 }).Select(s => s.Id).ToList();
        // The pattern wants exactly four goods and passes over the first. Ids 1, 2, 3, 4 pass if
        // VipCardShopItemId is 2, MonthCardShopItemId 3 and WeekCardShopItemId 4.
        Must(cards is [_, var vip, var month, var week] && (vip, month, week) == (all.VipCardShopItemId, all.MonthCardShopItemId, all.WeekCardShopItemId),
            "VIP, month and week card must be the 2nd, 3rd and 4th goods of the secret shop's part 4");

        int[] counts = [all.ShopGetGemBtn1.Count, all.ShopGetGemBtn2.Count, all.ShopGetGemBtn3.Count];
        // CheckCopies finds a button's price by its count, so two equal counts would share one
        // price.
        Must(counts.Distinct().Count() == 3, "the three summon buttons must have different counts");
        // The nested calls give the smallest of the six, so a single 0 or negative number is
        // enough to fail.
        Must(Math.Min(all.SeedMergeNum, Math.Min(all.FertilizerTimeCoolDown, Math.Min(all.ResearchTicketSecond, Math.Min(all.ThiefStealTime, Math.Min(all.WaterTimeCoolDown, all.ServiceNumLimit))))) > 0,
            "something is divided by one of SeedMergeNum, FertilizerTimeCoolDown, ResearchTicketSecond, ThiefStealTime, WaterTimeCoolDown, ServiceNumLimit, which is 0");
        // Testing the larger of the two keeps both at 10 or below.
        Must(Math.Max(all.CombineCount, all.CombineCountAdv) is > 0 and <= 10, "up to 10 pieces can be on their way at once");
        // If the last row is level 51, PassCardMaxLv must be 50. A table without rows has no last
        // level and passes here.
        Must(Tables.TbPassCard.DataList is not [.., var last] || all.PassCardMaxLv == last.Level - 1, "PassCardMaxLv must be one below the last level of the pass, which is the repeating chest");
        Must(Rises(all.LeaderEffectUnlockLevels), "LeaderEffectUnlockLevels must rise");
        Must(all.LeaderEquipmentsPaths.Count >= 2, "LeaderEquipmentsPaths needs weapon and shield");
        Must(all.BossLimitTime > 0 && all.DungeonLimitTime > 0, "fights need time");
    }

    /// <summary>What the rules read from rows must be what is set here.</summary>
    void CheckCopies()
    {
        // A count without a price, or with a price in something other than gems, is compared with
        // 0, so the button is reported unless it costs nothing.
        foreach (var button in (ConsumeValue[])[all.ShopGetGemBtn1, all.ShopGetGemBtn2, all.ShopGetGemBtn3])
            Same($"ShopGetGemBtn for {button.Count} summons", button.Consume, all.ShopSummonGemCost.TryGetValue(button.Count, out var price) && Kind(price.Id) == PropsType.Gem ? price.Num : 0);
        // These settings repeat the number in the first reward of the matching ad, and the ad's
        // number is the one that counts.
        Same(nameof(all.MineDrillAdReward), all.MineDrillAdReward, Video(AdType.MineDrill));
        Same(nameof(all.MinePickaxAdReward), all.MinePickaxAdReward, Video(AdType.MinePickax));
        Same(nameof(all.MineBmobAdReward), all.MineBmobAdReward, Video(AdType.MineBmob));
        // The price does not rise.
        Same(nameof(all.ContinuBossCost), all.ContinuBossCost.GetValue(Math.Min(all.ContinuBossCostMaxLevel, 1)),
            Tables.TbShopItem.DataList.Find(row => row is { Page: ShopItemPage.Unlock, SubPage: (int)SystemUnLockType.ContinueBoss })?.PropPrice[0].Num ?? 0);

        // An ad type without a row gives 0, which then differs from any setting above 0.
        int Video(AdType type) => Tables.TbAdConfig.GetByAdType(type)?.AdRewards[0].RewardNum ?? 0;
        // Both sides are BigInteger so that plain numbers and the large amounts of prices go
        // through one comparison.
        void Same(string name, System.Numerics.BigInteger here, System.Numerics.BigInteger there) => Must(here == there, $"{name} says {here}, and {there} is what counts");
    }

    /// <summary>
    /// Null stands for an unknown item and equals no kind, so callers need no test of their own.
    /// </summary>
    PropsType? Kind(int item) => Tables.TbProps.GetOrDefault(item)?.Type;
}
