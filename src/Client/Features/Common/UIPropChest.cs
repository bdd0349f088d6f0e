namespace Halvost.UI;

/// <summary>
/// Shows what the player has received, when it is more than <see cref="UICommGet"/> holds: cards that are turned one after
/// the other.
/// </summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIPropChest : UIWindow<UIPropChestComps>
{
    public sealed record Args(List<(CfgProps, BigInteger)> Drops) : RewardArgs<UIPropChest>(Drops);

    const int InRow = 5, MostRows = 6;
    const float RowHeight = 132, Frame = 126;
    const double Step = 0.023, LastCard = 0.7;

    readonly List<PropShopGetComps> cards = [];
    List<(CfgProps Props, BigInteger Num)> drops = [];
    CancellationTokenSource? reveal;

    protected override bool IsSeeThrough => true;

    protected override void OnCreate() => Comps.mBtnClose.Ends(Take);

    void Take()
    {
        // Each leaves from its card, those that lie above or below the picture too.
        for (var i = 0; i < drops.Count; i++) UICommGet.Fly(drops[i].Props, drops[i].Num, cards[i].Root, 1, isAlone: false);
        Close();
    }

    protected override void OnRefresh()
    {
        drops = Given<Args>()!.Drops;
        Comps.mBtnClose.Node.SetActive(false);
        Comps.mTranspiaodai.SetActive(false);
        Comps.mRectPlate.Height = Math.Min((drops.Count + InRow - 1) / InRow, MostRows) * RowHeight + Frame;
        foreach (var card in cards) card.Root.SetActive(false);
        Comps.mSRectScroll.VerticalPosition = 1;
        reveal?.Cancel();
        reveal = new();
        UniWindowHelper.PlayWindowAnim(true, Comps.mRectPlate, () => Comps.mTranspiaodai.SetActive(true));
        Reveal(reveal.Token).Forget();
    }

    protected override void OnClose()
    {
        reveal?.Cancel();
        reveal = null;
        foreach (var card in cards) card.Reset();
        UICloseEvent.SendEventMessage(this);
    }

    async Task Reveal(CancellationToken closed)
    {
        SounndPlayEvent.SendEventMessage(SoundType.CommonRewardAppear, 256, false);
        for (var i = 0; i < drops.Count; i++)
        {
            if (i == cards.Count) cards.Add(PropShopGetComps.New(Comps.mTransItems));
            var (card, item) = (cards[i], drops[i].Props);
            card.Root.SetActive(true);
            card.Reset();
            card.Fill(item, drops[i].Num);
            card.mOBtnCard.Tells(item.Id);
            if (i % InRow == 0 && i >= InRow) Comps.mSRectScroll.DoVerticalPos(0, 0.14);
            // So many flashes at once would hide the cards: only the rare ones have one.
            card.Anim(item.Rarity >= RarityType.Epic ? item.Rarity : RarityType.Common, 0, isHigh: false, isNew: false);
            await Tasks.Delay(Step, closed);
        }
        await Tasks.Delay(LastCard, closed);
        Comps.mBtnClose.Node.SetActive(true);
        foreach (var card in cards) card.mOBtnCard.Node.SetActive(true);
    }
}
