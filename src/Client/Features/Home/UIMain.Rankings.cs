namespace Halvost.UI;

// The contests that run, each with the player's rank.
public sealed partial class UIMain
{
    readonly Dictionary<int, int> shownRanks = [];
    readonly OneAtATime rankingRequests = new();
    bool isUncovered = true;

    void RefreshTopRankingBtn()
    {
        var (once, loop) = (DataMgr.Inst.GetCurOnceTopRankingInfo().Item1, DataMgr.Inst.GetCurLoopTopRankingInfo().Item1);
        Show(Comps.mBtnTROnce, Comps.mTmpTROnceNum, once, SystemUnLockType.OnceRankActivity);
        Show(Comps.mBtnTRLoop, Comps.mTmpTRLoopNum, loop, SystemUnLockType.LoopRankActivity);
        this.BindRedDot(RedDotMgr.TopRankingOnce, Comps.mRedPointCompsTROnce);
        this.BindRedDot(RedDotMgr.TopRankingLoop, Comps.mRedPointCompsTRLoop);

        void Show(UIButtonSuper button, Text rank, RankingInfo? info, SystemUnLockType system)
        {
            button.Node.SetActive(info is not null && IsUnlocked(system));
            if (info is null) return;
            // Whoever has overtaken somebody sees it from here.
            if (shownRanks.TryGetValue(info.Type, out var before) && info.RankNum < before)
            {
                Tween.Kill(rank);
                rank.Node.LocalScale = new(1.6f);
                rank.Node.DoScale(1, 0.5).SetEase(Ease.OutBack).SetId(rank);
            }
            shownRanks[info.Type] = info.RankNum;
            rank.Value = L10nHelper.Text(TextId.RankNumber, info.RankNum);
        }
    }

    /// <summary>Opens the ranking window with fresh lists of the one or two that run.</summary>
    static async Task OpenTopRanking((RankingInfo?, RankingInfo?) infos)
    {
        async Task<S2CGetRankingDetails?> Ask(RankingInfo? info) => info is null ? null : await DataMgr.Inst.RequestRankingDetails((RankActivity)info.Type);
        var lists = (await Ask(infos.Item1), await Ask(infos.Item2));
        if (lists.Item1 is not null || lists.Item2 is not null) _ = UniWindowHelper.OpenWindowAsync(new UITopRanking.Args(infos, lists));
    }
}
