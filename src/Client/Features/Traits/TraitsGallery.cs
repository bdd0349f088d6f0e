/*
 * Stages the trait page, its popups and the dream's settlement for the gallery, with made-up
 * logins and local answers in place of server replies. Open prepares the login, registers answers
 * for gifts and locks, sends the tab event and waits until the page is seen. Middle is the usual
 * starting state, and most trait entries then tap one button on it. Settle does the same service
 * for the dream entries: it opens the dungeon tab and sends the event that ends a run.
 */
namespace Halvost.UI;

/// <summary>The garden of traits, and what a run through the dream brings.</summary>
static class TraitsGallery
{
    /// <summary>
    /// The value is in hundredths, as the page reads it: 2700 is shown as 27.
    /// </summary>
    static TraitEntry Line(int id, int grade, int value, bool isLocked = false) => new() { Id = id, QualifyIndex = grade, Num = $"{value}", Status = isLocked ? TraitGifts.Locked : TraitGifts.Free };

    /// <summary>The page as the tab bar opens it.</summary>
    /// <param name="experience">Of the first kind.</param>
    static async Task<UICharacteristic> Open(int flowers, int experience, params TraitEntry[] lines)
    {
        // The login has to be complete before the main window opens, because TraitService takes
        // its data from it in Init.
        await MainGallery.Open(login =>
        {
            login.SystemUnlockData.UnlockedSystems.Add((int)SystemUnLockType.Characteristic);
            login.TraitData = new();
            // Each kind needs an entry, even an empty one: IsAllLockEntry returns true for a
            // missing kind, and the page would then refuse the gift.
            foreach (var kind in TraitGifts.Kinds) login.TraitData.Info[(int)kind] = new();
            login.TraitData.Info[(int)PropsType.FlowerUncommon].EntryInfo.Add(lines);
            GalleryPlayer.SetProp(login, PropsType.FlowerUncommon, flowers);
            GalleryPlayer.SetProp(login, PropsType.FlowerEpic, 18);
            GalleryPlayer.SetProp(login, PropsType.FlowerUncommonExp, experience);
            (login.ShopData ??= new()).Shops[TableMgr.Tables.TbCommon.Data.VipCardShopItemId] = 1;
        });
        // A fixed seed, so that the same gifts roll the same lines in each run.
        var random = new Random(5);
        GalleryPlayer.Answer<C2STraitGiveGift>(request =>
        {
            // Works on a clone; the client's own lines change only when the request stores the
            // reply.
            var (kind, info) = ((PropsType)request.Type, TraitService.Inst.InfoOf((PropsType)request.Type).Clone());
            // Both are read before Give changes the lines, since the price depends on them.
            var (price, owned) = (TraitGifts.Price(kind, info), DataMgr.Inst.GetPropsNum(TableMgr.Tables.TbCommon.Data.TraitFlowerExpPropId[kind]));
            // Each flower is worth one point of experience, so the levels before and after the
            // gift come from owned and owned + price.
            TraitGifts.Give(info, kind, TraitGifts.LevelOf(owned).Level, TraitGifts.LevelOf(owned + price).Level, random);
            var common = TableMgr.Tables.TbCommon.Data;
            return new S2CTraitGiveGift
            {
                TraitInfo = info, DropDatas = { new DeltaProps { Id = common.TraitFlowerExpPropId[kind], Num = $"{price}" } },
                CostDatas = { new DeltaProps { Id = common.TraitFlowerPropId[kind], Num = $"{price}" } },
            };
        });
        GalleryPlayer.Answer<C2STraitEntryStatus>(request =>
        {
            var entry = TraitService.Inst.InfoOf((PropsType)request.Type).EntryInfo[request.EntryIndex].Clone();
            // Flips between 0 and 1, so it holds only while the free and locked states are those
            // two numbers.
            entry.Status = 1 - entry.Status;
            return new S2CTraitEntryStatus { TraitEntry = entry };
        });
        await UniWindowHelper.OpenWindowAsync<UITips>();
        OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Slime, UISlimeTab.Traits);
        return await GalleryPlayer.Sees<UICharacteristic>();
    }

    /// <summary>
    /// The first and third lines are locked, so a gift rolls just the second and fourth.
    /// </summary>
    static Task<UICharacteristic> Middle(int flowers = 275) =>
        Open(flowers, 4200, Line(1, 6, 2700, true), Line(4, 3, 700), Line(2, 4, 1700, true), Line(6, 0, 200));

    [GalleryEntry("traits", Seconds = 0.4)]
    static Task Traits(GalleryStage stage) => Middle();

    /// <summary>
    /// No lines and no experience: the cells show their empty state.
    /// </summary>
    [GalleryEntry("traits-new", Seconds = 0.4)]
    static Task New(GalleryStage stage) => Open(14, 0);

    /// <summary>
    /// Five lines, two of them locked, late in the levels and with few flowers left.
    /// </summary>
    [GalleryEntry("traits-top", Seconds = 0.4)]
    static Task Top(GalleryStage stage) => Open(9, 31_920, Line(1, 6, 2700, true), Line(4, 5, 1800, true), Line(2, 4, 1700), Line(6, 2, 500), Line(8, 1, 300));

    [GalleryEntry("traits-given", Seconds = 0.45)]
    static async Task Given(GalleryStage stage)
    {
        var window = await Middle();
        await GalleryFinger.Tap(window.Comps.mBtnChange.Node);
    }

    [GalleryEntry("film-traits", Seconds = 0.05)]
    static async Task Film(GalleryStage stage)
    {
        // One locked line between two free ones, so the roll has to skip a cell.
        var window = await Open(275, 1900, Line(4, 3, 700), Line(2, 4, 1700, true), Line(6, 0, 200));
        await GalleryFinger.Tap(window.Comps.mBtnChange.Node);
    }

    /// <summary>Of the best grades.</summary>
    [GalleryEntry("traits-precious", Seconds = 0.3)]
    static async Task Precious(GalleryStage stage)
    {
        var window = await Middle();
        // Has to come after Middle, because Open registers its own answer to the same request. The
        // locked lines come back as they were and IsPrecious passes over them; only the second and
        // fourth can be celebrated.
        GalleryPlayer.Answer<C2STraitGiveGift>(_ => new S2CTraitGiveGift { TraitInfo = new() { EntryInfo = { Line(1, 6, 2700, true), Line(5, 5, 2600), Line(2, 4, 1700, true), Line(3, 1, 700) } } });
        await GalleryFinger.Tap(window.Comps.mBtnChange.Node);
    }

    [GalleryEntry("traits-auto", Seconds = 0.6)]
    static async Task Auto(GalleryStage stage)
    {
        // The button leads to the tip only for an owner of the VIP card, which Open enters in the
        // login. The run itself doesn't start, as nobody confirms the tip.
        var window = await Middle();
        await GalleryFinger.Tap(window.Comps.mBtnVip.Node);
    }

    [GalleryEntry("traits-odds", Seconds = 0.5)]
    static async Task Odds(GalleryStage stage)
    {
        var window = await Middle();
        await GalleryFinger.Tap(window.Comps.mBtnLuckyRule.Node);
    }

    [GalleryEntry("traits-lines", Seconds = 0.5)]
    static async Task Lines(GalleryStage stage)
    {
        var window = await Middle();
        await GalleryFinger.Tap(window.Comps.mBtnSynergiaRule.Node);
    }

    /// <summary>From the mine, without the tabs of the character page.</summary>
    [GalleryEntry("traits-from-mine", Seconds = 0.5)]
    static async Task FromMine(GalleryStage stage)
    {
        // Skips Open, because the page has to be reached through the mine's own button and so gets
        // no page arguments.
        await MainGallery.Open(login => login.SystemUnlockData.UnlockedSystems.Add((int)SystemUnLockType.Characteristic));
        OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Mine, -1);
        await GalleryPlayer.Sees<UIMine>();
        await GalleryFinger.Tap(UniWindowHelper.GetWindow<UIMine>()!.Comps.mMineTraitCompsItemMineTrait.mBtnGo.Node);
    }

    // ---- the dream ----

    static async Task Settle(int level, int rewards)
    {
        // The same number as the damage sent below; the settlement compares with >=, so a tie
        // earns the record mark.
        await MainGallery.Open(login => login.StageData.TraitStageMaxDamage = "48210000");
        OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Stage, -1);
        await GalleryPlayer.Sees<UIDungeons>();
        PropsType[] first = [PropsType.FlowerUncommon, PropsType.FlowerEpic, PropsType.Teardrop];
        var items = first.Select(type => TableMgr.Tables.TbProps.Get(type, 0)!).Concat(TableMgr.Tables.TbProps.DataList.Where(item => item.Icon.StartsWith("icon/", StringComparison.Ordinal)));
        // The three named rewards come first, so 3 takes just them and 30 fills up from the table.
        // Amounts fall from 38 by one each, which stays above zero for up to 38 rewards.
        QuitDungeonEvent.SendEventMessage(StageType.Trait, level, [.. items.Take(rewards).Select((item, i) => new DeltaProps { Id = item.Id, Num = $"{38 - i}" })], 48_210_000);
    }

    [GalleryEntry("dream-rewards", Seconds = 3)]
    static Task Rewards(GalleryStage stage) => Settle(7, 3);

    /// <summary>
    /// Thirty rewards make six rows of five, two more than are in sight, so the list has to scroll.
    /// </summary>
    [GalleryEntry("dream-rewards-many", Seconds = 6)]
    static Task ManyRewards(GalleryStage stage) => Settle(12, 30);

    [GalleryEntry("film-dream-rewards", Seconds = 0.1)]
    static Task FilmRewards(GalleryStage stage) => Settle(12, 3);
}
