namespace Halvost.UI;

/// <summary>A ranking has ended: the player's rank, then his rewards one after the other. They are his already.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UICommRankSettle : UIWindow<UICommRankSettleComps>
{
    public sealed record Args(List<(CfgProps, BigInteger)> Drops, int Rank, string Ranking) : RewardArgs<UICommRankSettle>(Drops);

    const int MostIcons = 30, Medals = 3;

    // Seconds: first the light and the name, then the rank, then what it brings.
    const double Landing = 0.5, FirstReward = 0.4, NextReward = 0.05;

    List<(CfgProps Props, BigInteger Num)> drops = [];
    CancellationTokenSource? reveal;
    EffectView? shower;
    bool allowClose;

    protected override bool IsSeeThrough => true;

    protected override void OnCreate() => Comps.mOBtnClose.onClick = OnBtnCloseClicked;

    protected override void OnRefresh()
    {
        (drops, var rank, Comps.mTmpget.Value) = Given<Args>()!;
        for (var i = 0; i < Medals; i++) Comps.mImgRankIconList[i].Node.SetActive(rank == i + 1);
        Comps.mTransLaurel.SetActive(rank > Medals);
        Comps.mTmpRank.Value = rank > Medals ? L10nHelper.Text(TextId.RankNumber, rank) : "";
        (allowClose, reveal) = (false, new());
        Comps.mTransTap.SetActive(false);
        Comps.mDAnimroot.Restart();
        Reveal(rank, reveal.Token).Forget();
    }

    async Task Reveal(int rank, CancellationToken closed)
    {
        var cells = Comps.mItemPropNumCompsItemList;
        foreach (var cell in cells) cell.Root.SetActive(false);
        await Tasks.Delay(Landing, closed);
        SounndPlayEvent.SendEventMessage(SoundType.CommonRewardAppear);
        shower = Effects.Play(rank is >= 1 and <= Medals ? "confetti" : "glitter", Comps.mDAnimroot.Node, new(0, 130), onOver: () => shower = null);
        await Tasks.Delay(FirstReward, closed);
        for (var i = 0; i < Math.Min(cells.Count, drops.Count); i++)
        {
            cells[i].Root.SetActive(true);
            // On the dark ground.
            cells[i].mTransEdge.SetActive(true);
            cells[i].Init(drops[i].Props.Id, drops[i].Num, showTips: false);
            Tween.Kill(cells[i].mTransroot);
            cells[i].mTransroot.LocalScale = default;
            cells[i].mTransroot.DoScale(1, 0.2).SetEase(Ease.OutBack);
            await Tasks.Delay(NextReward, closed);
        }
        allowClose = true;
        Comps.mTransTap.SetActive(true);
    }

    void OnBtnCloseClicked()
    {
        if (!allowClose) return;
        for (var i = 0; i < drops.Count; i++)
            UICommGet.Fly(drops[i].Props, drops[i].Num, i < Comps.mItemPropNumCompsItemList.Count ? Comps.mItemPropNumCompsItemList[i].Root : Comps.mTransMore, MostIcons, isAlone: false);
        Close();
    }

    protected override void OnClose()
    {
        reveal?.Cancel();
        reveal = null;
        shower?.Stop();
        shower = null;
        UICloseEvent.SendEventMessage(this);
    }
}
