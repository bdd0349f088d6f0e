/*
 * Shows the kit's windows as gallery entries, filled with fixed sample values instead of a
 * player's data. The entry methods await the opening of their windows, so the stage counts an
 * entry's Seconds from the moment they are open. The windows with content of their own fill it in
 * OnCreate, mostly from small arrays whose index also picks the component to fill. Such an array
 * must therefore not be longer than the matching array of components.
 */
namespace Halvost.UI;

/// <summary>The kit of parts in the two pictures that set its look.</summary>
static class KitGallery
{
    [GalleryEntry("kit-popup", Seconds = 0.6)]
    static async Task Popup(GalleryStage stage) => await UniWindowHelper.OpenWindowAsync<UIKitPopup>();

    [GalleryEntry("kit-page")]
    static async Task Page(GalleryStage stage) => await UniWindowHelper.OpenWindowAsync<UIKitPage>();

    [GalleryEntry("kit-room")]
    static async Task Room(GalleryStage stage) => await UniWindowHelper.OpenWindowAsync<UIKitRoom>();

    [GalleryEntry("kit-moment", Seconds = 1.2)]
    static async Task Moment(GalleryStage stage)
    {
        // Awaited before the second window, which has the middle order and so comes to lie over a
        // finished page of the bottom order.
        await UniWindowHelper.OpenWindowAsync<UIKitPage>();
        await UniWindowHelper.OpenWindowAsync<UIKitMoment>();
    }

    [GalleryEntry("kit-confirm", Seconds = 0.6)]
    static async Task Confirm(GalleryStage stage)
    {
        await UniWindowHelper.OpenWindowAsync<UIKitPage>();
        await UniWindowHelper.OpenWindowAsync<UIKitConfirm>();
    }
}

[Window(Constants.UIBottomOrder)]
sealed class UIKitPage : UIWindow<UIKitPageComps>
{
    protected override void OnCreate()
    {
        new TabGroup(Comps.mBtnTab, _ => { }).Show(0);
        (StatsType Type, int Was, int Now)[] stats = [(StatsType.ATK, 444, 3350), (StatsType.HP, 222_000, 1670), (StatsType.CHC, 1250, 1250)];
        // The three rows cover a rise (444 to 3350), a fall (222,000 to 1670) and no change (1250
        // to 1250).
        for (var i = 0; i < stats.Length; i++) Comps.mGrowthRowCompsGrowth[i].Show(stats[i].Type, stats[i].Was, stats[i].Now);
        (PropsType Type, int Price)[] prices = [(PropsType.Gold, 37_500), (PropsType.Gem, 1280), (PropsType.Gem, 250)];
        // The second price is the one beyond what is owned, 1280 against 60; the others are
        // covered by 90,000.
        for (var i = 0; i < prices.Length; i++) Comps.mTmpBuyPrice[i].ShowPrice(prices[i].Type, prices[i].Price, owned: i == 1 ? 60 : 90_000);
    }
}

[Window(Constants.UIBottomOrder)]
sealed class UIKitRoom : UIWindow<UIKitRoomComps>;

[Window(Constants.UIMiddleOrder)]
sealed class UIKitMoment : UIWindow<UIKitMomentComps>
{
    protected override void OnCreate()
    {
        Comps.mTmpNewNumber.Value = Amounts.Level(12);
        Comps.mBtnNew.Ends(Close);
    }
}

[Window(Constants.UIMiddleOrder)]
sealed class UIKitConfirm : UIPopup<UIKitConfirmComps>;

[Window(Constants.UIMiddleOrder, fullScreen: true)]
sealed class UIKitPopup : UIPopup<UIKitPopupComps>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        new TabGroup(Comps.mBtnTab, _ => { }).Select(0);
        Comps.mRedPointCompsTab[1].Root.SetActive(true);
        string[] things = ["icon/gold", "equipment/weapon-24", "equipment/shield-16", "equipment/ring-18", "equipment/necklace-16", "icon/gem", "equipment/weapon-30"];
        // The index drives the whole cell: the first gets rarity 1 and the number 12, the seventh
        // rarity 7 and 84. The second, fourth and seventh carry the red point, the light and the
        // lock, so each mark is seen apart from the others.
        for (var i = 0; i < things.Length; i++)
        {
            var cell = Comps.mRewardPropCompsThing[i];
            SpriteLoadHelper.LoadRarityBg(cell.mImgRarity, (RarityType)(i + 1));
            SpriteLoadHelper.LoadSprite(cell.mImgicon, things[i]);
            cell.mTmpNum.SetNumber(12 * (i + 1));
            cell.mRedPointCompsRedPoint.Root.SetActive(i == 1);
            cell.mTranslightSp.SetActive(i == 3);
            cell.mTranslock.SetActive(i == 6);
        }
        (int Title, int Now, int Goal, string State, int Number)[] tasks =
            [(5000101, 14, 20, "", 50), (5000102, 30, 30, "claimable", 80), (5000103, 3, 3, "claimed", 120), (5000104, 31, 40, "locked", 1)];
        // The four tasks hold one state each, and the state switches on exactly one of four nodes:
        // go for "", then claim, claimed and locked.
        for (var i = 0; i < tasks.Length; i++)
        {
            var (task, row) = (tasks[i], Comps.mKitTaskCompsTask[i]);
            row.mTmpTitle.Value = L10nHelper.Text(task.Title);
            row.mTmpProgress.Value = $"{task.Now}/{task.Goal}";
            // The cast comes before the division, as whole numbers would give 0 for 14 / 20
            // instead of 0.7.
            row.mSliderProgress.Value = (float)task.Now / task.Goal;
            row.mRewardPropCompsReward.mImgRarity.Sprite = Templates.Sprites?.Invoke(i % 2 == 0 ? "kit/cell-uncommon" : "kit/cell-rare");
            row.mRewardPropCompsReward.mTmpNum.Value = $"{task.Number}";
            row.mBtnGo.Node.SetActive(task.State == "");
            row.mBtnClaim.Node.SetActive(task.State == "claimable");
            row.mTransClaimed.SetActive(task.State == "claimed");
            row.mBtnLocked.Node.SetActive(task.State == "locked");
            row.mTmpLocked.Value = L10nHelper.Text(5000105);
            // The state is part of the sprite's name, so a new state here needs a picture
            // "kit/row-" of that name; the other two keep the row's picture from the template.
            if (task.State is "claimable" or "claimed") row.mImgRow.Sprite = Templates.Sprites?.Invoke("kit/row-" + task.State);
        }
    }
}
