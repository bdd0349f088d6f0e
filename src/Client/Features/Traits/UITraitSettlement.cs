/*
 * Plays the end of a dream run. OnRefresh orders the drops, Setup puts all into its starting
 * state, and Reveal then runs through the chest, the rewards and the result with timed waits.
 * Touch is blocked until Reveal has finished; then the close button grows in and Take sends the
 * rewards flying. The token source in reveal belongs to the present showing and is cancelled by
 * the next refresh or by closing.
 */
namespace Halvost.UI;

/// <summary>
/// Closes a run through the dream: its chests turn into rewards, one after the other, then comes the damage, and the way out
/// last.
/// </summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UITraitSettlement : UIWindow<UITraitSettlementComps>
{
    /// <param name="Drops">Owned already.</param>
    /// <param name="Damage">0 when nothing was fought.</param>
    public sealed record Args(int Level, IReadOnlyList<DeltaProps> Drops, BigInteger Damage) : RewardArgs<UITraitSettlement>(Drops.Drop2List());

    const int CurrentText = 5025012;
    const int Columns = 5, RowsInSight = 4, MostFlying = 20, DropsInChest = 6;
    const float RowHeight = 118, PlateEdge = 46;
    const double CellGap = 0.07, CellSeconds = 0.1, ScrollSeconds = 0.12, WindUp = 0.07;

    readonly List<ItemPropNumComps> cells = [];
    List<(CfgProps Props, BigInteger Num)> drops = [];
    CancellationTokenSource? reveal;

    protected override bool IsSeeThrough => true;

    protected override void OnCreate() => Comps.mBtnClose.Ends(Take);

    protected override void OnRefresh()
    {
        var (chests, items, damage) = Given<Args>()!;
        // OrderBy is stable, so drops of the same rarity keep the order they came in.
        var all = items.Drop2List();
        // What the run was for stays in front, the rest ends with the rarest.
        drops = [.. all.Take(1), .. all.Skip(1).OrderBy(drop => drop.Props.Rarity)];
        Setup(chests, damage);
        // A reveal from an earlier refresh would otherwise go on driving the same cells and chest.
        reveal?.Cancel();
        reveal = new();
        Reveal(chests, reveal.Token).Forget();
    }

    protected override void OnClose()
    {
        reveal?.Cancel();
        reveal = null;
        // The chest pulses in an endless loop, which Reveal ends only if it gets that far.
        Tween.Kill(Comps.mTransChest);
        if (Comps.mSRectScroll.Content is { } content) Tween.Kill(content);
    }

    void Setup(int chests, BigInteger damage)
    {
        var store = DataMgr.Inst;
        var leader = TableMgr.Tables.TbLeader.Get(store.Data.LeaderId);
        TableMgr.Tables.TbUnitStyle.Get(leader.UnitStyleId).SetSpine(Comps.mSpineHero, TableMgr.Tables.TbLeaderSkin.GetOrDefault(store.GetLeaderUsingSkin(leader.Id))?.SkinName,
            onLoaded: () => store.SetSpineEquipments(Comps.mSpineHero));
        Comps.mSpineChest.SetAnimation(0, "idle", loop: true);
        Comps.mTransheroRoot.SetActive(true);
        Comps.mTransresultRoot.SetActive(false);
        Comps.mTransClose.LocalScale = default;
        Comps.mTransDisableTouch.SetActive(true);
        Comps.mDAnimTitle.Restart();
        ShowChests(chests);
        Comps.mTmprecord.Value = L10nHelper.Text(TextId.BestDamage, BigIntegerFormatter.AAFormat(store.Data.MaxTraitDamage));
        Comps.mTmpCurrent.Value = damage.Sign > 0 ? L10nHelper.Text(CurrentText, BigIntegerFormatter.AAFormat(damage)) : "";
        // A tie counts, so the mark also shows when the stored best already includes this run;
        // zero damage earns none.
        Comps.mTransNewRecord.SetActive(damage.Sign > 0 && damage >= store.Data.MaxTraitDamage);

        // All take their places first, so that none moves when the next one comes.
        while (cells.Count < drops.Count) cells.Add(ItemPropNumComps.New(Comps.mGGroupItems.Node));
        // Cells are kept between showings: spare ones are hidden, and a tween left from before is
        // killed so that it can't undo the zero scale.
        for (var i = 0; i < cells.Count; i++)
        {
            cells[i].Root.SetActive(i < drops.Count);
            Tween.Kill(cells[i].mTransroot);
            cells[i].mTransroot.LocalScale = default;
            if (i < drops.Count) cells[i].Init(drops[i].Props.Id, drops[i].Num, showTips: true);
        }
        // Rounds up to whole rows: 12 drops take 3 rows and a plate of 3 * 118 + 46 = 400. No
        // drops still get one row, and 30 stop at the four in sight.
        var rows = Math.Clamp((drops.Count + Columns - 1) / Columns, 1, RowsInSight);
        Comps.mRectPlate.SizeDelta = Comps.mRectPlate.SizeDelta with { Y = rows * RowHeight + PlateEdge };
        Comps.mSRectScroll.VerticalPosition = 1;
    }

    void ShowChests(int left) => Comps.mTmpTraitMaxStage.Value = $"{Math.Max(0, left)}";

    async Task Reveal(int chests, CancellationToken closed)
    {
        SounndPlayEvent.SendEventMessage(SoundType.CommonRewardAppear);
        Comps.mTransChest.LocalScale = new(1);
        Comps.mTransChest.DoScale(1.2f, 0.2).SetLoops(-1, backAndForth: true);
        await Tasks.Delay(0.4, closed);
        // He strikes the chests open.
        Comps.mSpineHero.SetAnimation(0, "skill");
        Comps.mSpineHero.AddAnimation(0, "idle", loop: true);
        await Tasks.Delay(WindUp, closed);
        Effects.Play("effect/hit", Comps.mTransChest, new(-50, 0), 1.8f);
        // Chests opened per drop, rounded up so that the counter reaches zero: 7 chests and 3
        // drops give 3 each, and it shows 4, 1, 0. Without drops the divisor is 1 and the loop is
        // skipped.
        var each = (chests + drops.Count - 1) / Math.Max(1, drops.Count);
        for (var i = 0; i < drops.Count; i++)
        {
            // At the start of each row past the fourth; the first time is drop index 20, in row 4.
            // It waits for the scroll, so the cell pops up in sight.
            if (i % Columns == 0 && i / Columns >= RowsInSight) await ScrollTo(i / Columns, closed);
            // The chest opens again for every sixth drop, at index 0, 6, 12 and so on.
            if (i % DropsInChest == 0) Comps.mSpineChest.SetAnimation(0, "open");
            cells[i].mTransroot.DoScale(1, CellSeconds);
            await Tasks.Delay(CellGap, closed);
            ShowChests(chests - (i + 1) * each);
        }
        Tween.Kill(Comps.mTransChest);
        Comps.mTransChest.DoScale(0, 0.15).SetEase(Ease.InBack);
        await Tasks.Delay(0.3, closed);
        Comps.mTransheroRoot.SetActive(false);
        Comps.mTransresultRoot.SetActive(true);
        Comps.mDAnimresultRoot.Restart();
        await Tasks.Delay(0.7, closed);
        // Only now can he tap, so the rewards can't be taken halfway through.
        Comps.mTransDisableTouch.SetActive(false);
        Comps.mTransClose.DoScale(1, 0.2).SetEase(Ease.OutBack);
    }

    async Task ScrollTo(int row, CancellationToken closed)
    {
        // Puts the given row at the bottom of the view: row 4 moves the content by 118, row 5 by
        // 236.
        Comps.mSRectScroll.Content!.DoAnchorPosY((row - RowsInSight + 1) * RowHeight, ScrollSeconds).SetEase(Ease.Linear);
        await Tasks.Delay(ScrollSeconds, closed);
    }

    void Take()
    {
        // Just the flight, as the drops are owned already. It starts from the cells, so it comes
        // before Close.
        for (var i = 0; i < drops.Count; i++)
            UICommGet.Fly(drops[i].Props, drops[i].Num, cells[i].Root, MostFlying, isAlone: false);
        Close();
    }
}
