/*
 * Fills the reward and task cells of the pass windows and finds the shop rows that sell the
 * passes. A reward's state is worked out by the caller and handed over as a PassReward, from which
 * the cell takes its look and what a tap does; a task cell derives the same from its quest state
 * and whether the player has a pass. The cells send nothing themselves: a claim runs the action
 * they are given. PassOffers is shared by the windows that show a price or the hero.
 */
namespace Halvost.UI;

/// <summary>What can be done about a reward of a pass.</summary>
/// <param name="IsReached">Its level is.</param>
/// <param name="IsPaid">It needs a pass.</param>
/// <param name="HasPass">The player has that.</param>
public readonly record struct PassReward(bool IsReached, bool IsClaimed, bool IsPaid, bool HasPass)
{
    /// <summary>
    /// A reached, unclaimed reward of the paid track gives false without a pass and true with one;
    /// on the free track the pass makes no difference.
    /// </summary>
    public bool CanClaim => IsReached && !IsClaimed && (!IsPaid || HasPass);
}

public sealed partial class ItemPassCardRewardComps
{
    /// <param name="claim">A tap while it can be claimed.</param>
    /// <param name="look">A tap while it can't; none tells what the thing is.</param>
    public void Show(Item item, PassReward state, Action claim, Action? look = null)
    {
        var row = item.CfgProps;
        SpriteLoadHelper.LoadOverrideSprite(mImgIcon, row.Icon);
        SpriteLoadHelper.LoadRarityBg(mImgRarity, row.Rarity);
        SpriteLoadHelper.LoadSprite(mImgBg, state.IsClaimed ? "kit/row-claimed" : "kit/row");
        // The two backgrounds exclude each other: this one while the reward can be claimed, the
        // plain one otherwise.
        mTransBg.SetActive(state.CanClaim);
        mImgBg.Node.SetActive(!state.CanClaim);
        mTmpNum.Value = item.Num == 1 ? "" : Amounts.InCell(row.Type, item.Num);
        mTmpName.Value = L10nHelper.Text(row.Name);
        mTransLock.SetActive(state.IsPaid && !state.HasPass);
        mTransGratBg.SetActive(!state.IsReached);
        mTransRec.SetActive(state.IsClaimed);
        mTransflare.SetActive(state.CanClaim);
        if (state.CanClaim) mRedPointCompsSlot.Show(RedDotType.RedDot);
        else mRedPointCompsSlot.Hide();
        if (state.CanClaim) mDAnimIcon.Restart();
        else mDAnimIcon.Rewind();
        // Reads as claim, else look, else the item's tip, so a null look still leaves the tap an
        // answer.
        mBtnSlot.onClick = state.CanClaim ? claim : look ?? (() => UniWindowHelper.ShowResTips(item.Id, mImgIcon.Node.WorldPosition));
    }
}

public sealed partial class ItemPassCardDayQuestComps
{
    const int DayText = 821101, WeekText = 821102, SeasonText = 821003, LeftText = 5016019;

    public void Show(CfgPassCardQuest task, Buf.QuestStatus state, bool hasPass, Action claim)
    {
        // The count is capped for display only: 7 of 5 shows as 5/5, while isDone compares the
        // uncapped number. A task needs a pass when its ReceiveType is above None.
        var (count, isPaid, isDone) = (Math.Min(state.Assignments, task.NumRequire), task.ReceiveType > PassCardType.None, state.Assignments >= task.NumRequire);
        var canClaim = isDone && !state.IsReceive && (!isPaid || hasPass);
        // Claimable is tested first, then claimed; a finished task that lacks its pass gets the
        // plain row.
        SpriteLoadHelper.LoadSprite(mImgGround, canClaim ? "kit/row-claimable" : state.IsReceive ? "kit/row-claimed" : "kit/row");
        mRewardPropCompsReward.SetProp(task.Reward.Id, task.Reward.Num);
        mRewardPropCompsReward.SetClick(() => UniWindowHelper.ShowResTips(task.Reward.Id, mRewardPropCompsReward.Root.WorldPosition));
        mTransIapBg.SetActive(isPaid);
        mTmptitle.Value = AssignmentMgr.Describe(task);
        ShowTime(task, state);
        // The cast keeps the fraction: 1 of 4 gives 0.25, where whole numbers would give 0.
        mSliderProgress.Value = (float)count / task.NumRequire;
        mTmpProgress.Value = $"{count:N0}/{task.NumRequire:N0}";
        mBtnClaim.Node.SetActive(canClaim);
        mTransComplete.SetActive(state.IsReceive);
        mTransIapLock.SetActive(isPaid && !hasPass);
        // Set for every state, as the button is only visible while canClaim holds.
        mBtnClaim.onClick = claim;
    }

    /// <summary>
    /// The time left is held at 1 second or more, so a task whose end has passed never shows zero
    /// or a negative time.
    /// </summary>
    public void ShowTime(CfgPassCardQuest task, Buf.QuestStatus state)
    {
        var period = L10nHelper.Text(task.TaskLimitType switch { TaskLimitType.Day => DayText, TaskLimitType.Week => WeekText, _ => SeasonText });
        mTmpTime.Value = L10nHelper.Text(LeftText, period, TimeHelper.InWords(Math.Max(1, state.EndTime - TimeHelper.GetTimeStamp())));
    }
}

/// <summary>The two passes on sale.</summary>
static class PassOffers
{
    public static CfgShopItem Of(PropsType pass)
    {
        // Takes the first prop of that type, then the first row on the pass page that contains it.
        // Both must exist in the tables, or this throws.
        var id = TableMgr.Tables.TbProps.OfType(pass)[0].Id;
        return TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.Pass).First(row => row.ShopItems.Exists(item => item.Id == id));
    }

    /// <summary>
    /// Row items must not be empty, since the first one gives the offer its name. Without a
    /// discount the tag is hidden, though its text is still written.
    /// </summary>
    public static void Show(CfgShopItem row, Text name, Text price, Node tag, Text discount)
    {
        const int discountText = 533001;
        name.Value = L10nHelper.Text(row.ShopItems[0].CfgProps.Name);
        price.Value = row.GetSdkPrice();
        tag.SetActive(row.DiscountValue > 0);
        discount.Value = L10nHelper.Text(discountText, row.DiscountValue);
    }

    /// <summary>The hero whom the first level brings to who has a pass.</summary>
    public static int Hero => TableMgr.Tables.TbPassCard.DataList is [{ HighReward.CfgProps: { Type: PropsType.Leader } hero }, ..] ? hero.Index : 0;
}
