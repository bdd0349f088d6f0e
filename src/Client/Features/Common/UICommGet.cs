namespace Halvost.UI;

/// <summary>
/// Shows what the player has received: one thing large, or up to 18, which fly to their counters when they are claimed.
/// Whoever opened it has changed the counts; until the claim they are shown without the rewards.
/// </summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UICommGet : UIWindow<UICommGetComps>
{
    public sealed record Args(List<(CfgProps, BigInteger)> Drops, int PassedStageId = -1, string? Title = null) : RewardArgs<UICommGet>(Drops);

    const int DefaultTitle = 21021, MostIcons = 30, RibbonHeight = 290;

    const double LookTime = 0.3;

    static readonly Vector2 claimPlace = new(0, -236), lowClaimPlace = new(0, -320);

    List<(CfgProps Props, BigInteger Num)> drops = [];
    int passStageId = -1;
    CancellationTokenSource? reveal;
    EffectView? shower;

    protected override bool IsSeeThrough => true;

    protected override void OnCreate()
    {
        Comps.mBtngetReward.onClick = OnBtngetRewardClicked;
        Comps.mOBtnAnywhere.onClick = OnBtngetRewardClicked;
        (Comps.mOBtnAnywhere.Gives, Comps.mOBtnAnywhere.ShowsDisabled) = (false, false);
    }

    protected override void OnRefresh()
    {
        (drops, passStageId, var title) = Given<Args>()!;
        Comps.mTmpget.Value = title ?? L10nHelper.Text(DefaultTitle);
        foreach (var part in (ReadOnlySpan<Node>)[Comps.mBtngetReward.Node, Comps.mTransOne, Comps.mTransMore, Comps.mImgFetureIcon.Node, Comps.mTranspiaodai]) part.SetActive(false);
        UniWindowHelper.PlayWindowAnim(true, Comps.mTransroot, () => Comps.mTranspiaodai.SetActive(true));
        Comps.mOBtnAnywhere.interactable = false;
        reveal?.Cancel();
        reveal = new();
        EndShower();
        Reveal(reveal.Token).Forget();
    }

    protected override void OnClose()
    {
        reveal?.Cancel();
        reveal = null;
        EndShower();
        Comps.mTranspiaodai.SetActive(false);
        UICloseEvent.SendEventMessage(this);
    }

    // ---- showing ----

    async Task Reveal(CancellationToken closed)
    {
        SounndPlayEvent.SendEventMessage(SoundType.CommonRewardAppear);
        if (drops.Count == 1)
        {
            ShowOne(drops[0].Props, drops[0].Num);
            await Tasks.Delay(0.1, closed);
        }
        else
        {
            var cells = Comps.mItemPropNumCompsItemList;
            Comps.mTransMore.SetActive(true);
            // All take their places first, so that none moves when the next one comes.
            for (var i = 0; i < cells.Count; i++)
            {
                cells[i].Root.SetActive(i < drops.Count);
                Tween.Kill(cells[i].mTransroot);
                cells[i].mTransroot.LocalScale = default;
            }
            var plate = Comps.mVGroupPlate.Node;
            var half = Layout.Now(plate).Y / 2;
            Comps.mTranspiaodai.AnchoredPosition = new(0, plate.AnchoredPosition.Y + half + 10);
            Comps.mBtngetReward.Node.AnchoredPosition = new(0, Math.Min(claimPlace.Y, plate.AnchoredPosition.Y - half - 64));
            for (var i = 0; i < Math.Min(cells.Count, drops.Count); i++)
            {
                cells[i].Init(drops[i].Props.Id, drops[i].Num, showTips: false);
                cells[i].mTransroot.DoScale(1, 0.1).SetEase(Ease.Linear).SetDelay(i * 0.023);
                await Tasks.Delay(0.05, closed);
            }
        }
        Comps.mBtngetReward.Node.SetActive(true);
        Celebrate();
        // The second half of a double click is not meant for it.
        await Tasks.Delay(LookTime, closed);
        Comps.mOBtnAnywhere.interactable = true;
    }

    /// <summary>Rare things come with a shower of paper.</summary>
    void Celebrate()
    {
        var isRare = drops.Exists(static d => d.Props.Rarity >= RarityType.Legendary);
        shower = Effects.Play(isRare ? "confetti" : "glitter", Comps.mTransroot, new(0, isRare ? 220 : 60), onOver: () => shower = null);
    }

    void EndShower()
    {
        shower?.Stop();
        shower = null;
    }

    void ShowOne(CfgProps props, BigInteger num)
    {
        var isScissors = num <= 1 && props.Type == PropsType.Scissors;
        Comps.mTransOne.SetActive(true);
        Comps.mTmprewardName.Value = num > 1 ? "x" + Amounts.Of(props.Type, num) : L10nHelper.Text(props.Name);
        Comps.mImgFetureIcon.Node.SetActive(isScissors);
        Comps.mBtngetReward.Node.AnchoredPosition = isScissors ? lowClaimPlace : claimPlace;
        Comps.mTranspiaodai.AnchoredPosition = new(0, RibbonHeight);
        SpriteLoadHelper.LoadSprite(Comps.mImgreward, props.Icon);
    }

    // ---- claiming ----

    void OnBtngetRewardClicked()
    {
        foreach (var (props, num) in drops)
            if (drops.Count == 1 && props.Type == PropsType.Scissors) UniWindowHelper.OpenWindowAsync(new UIAssignmentBoomDetail.Args(passStageId));
            else Fly(props, num, Comps.mImgreward.Node, MostIcons, drops.Count == 1);
        Close();
    }

    /// <summary>Sends a reward to where it is counted. A hero is presented instead, and some things are counted nowhere.</summary>
    internal static void Fly(CfgProps props, BigInteger num, Node from, int mostIcons, bool isAlone)
    {
        var start = Camera.Main?.WorldToScreen(from.WorldPosition) ?? default;
        switch (props.Type)
        {
            case PropsType.RemoveAd or PropsType.AutoBlessing or PropsType.PremiumPass or PropsType.PremiumPassPlus: break;
            case PropsType.AutoMergeAdv when !isAlone: break;
            case PropsType.Leader: UniWindowHelper.OpenWindowAsync(new UILeaderNewObtain.Args(props.Index)); break;
            default: FloatItemEvent.SendEventMessage(props.Type, props.Index, start, (int)BigInteger.Min(num, mostIcons), num, topShow: true); break;
        }
    }
}
