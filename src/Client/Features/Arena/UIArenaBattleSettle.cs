namespace Halvost.UI;

/// <summary>The end of a duel. The server books it while the banner falls; then both scores and the coins are told.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIArenaBattleSettle : UIWindow<UIArenaBattleSettleComps>
{
    public sealed record Args(bool IsWin) : WindowArgs<UIArenaBattleSettle>;

    const string LossColor = "#ff8c8c", BonusColor = "#ffdf84", PlusColor = "#b9f27a";

    IReadOnlyCollection<DeltaProps>? drops;

    /// <summary>Chance had offered the opponent, and it offers others.</summary>
    bool wasDrawn;

    protected override bool IsSeeThrough => true;

    protected override void OnCreate() => Comps.mOBtnClose.Ends(Leave);

    void Leave()
    {
        Close();
        BattleArenaPvpMgr.Inst.ExitBattle();
        if (wasDrawn && DataMgr.Inst.GetPropsNum(PropsType.RandomRoll).Sign > 0) UniWindowHelper.OpenWindowAsync<UIArenaPkRandList>();
    }

    protected override void OnRefresh()
    {
        drops = null;
        Settle(Given<Args>()!.IsWin).Forget();
    }

    /// <summary>What was won flies to its place when the player goes.</summary>
    protected override void OnClose()
    {
        drops?.Handler(Comps.mImgCoin.Node);
        drops = null;
    }

    async Task Settle(bool isWin)
    {
        var arena = ArenaServices.Inst;
        // The settlement brings new lists: scores are told as they were before it.
        var (ownScore, rival) = (arena.LeagueRankData.RankScore, arena.GetEnemyRankData());
        wasDrawn = arena.LeagueRankRolePkDatas.Any(one => one.BaseData.PlayerUid == arena.BattleEnemyRoleUId);
        Comps.mTransroot.SetActive(false);
        Comps.mTransroot.SetActive(true);
        Comps.mTransWin.SetActive(isWin);
        Comps.mTransLose.SetActive(!isWin);
        Comps.mTransLight.SetActive(isWin);
        Comps.mArenaBattleSettleRoleCompsItemArenaBattleSettleRoleL.Show(UserService.Inst.PlayerData.BaseData);
        Comps.mArenaBattleSettleRoleCompsItemArenaBattleSettleRoleR.Show(rival?.BaseData ?? ((ArenaBattleData)BattleArenaPvpMgr.Inst.GetBattleData()).EnemyBaseData);
        (Comps.mTmpScoreL.Value, Comps.mTmpScoreR.Value, Comps.mTmpCoinL.Value) = ($"{ownScore:N0}", $"{rival?.RankScore:N0}", "");
        UniSoundHelper.PlayMoment(isWin ? "StageVictory" : "StageDefeat");

        var (error, reply) = await arena.RequestLeagueSettleRankMatch(isWin);
        if (!IsOpen) return;
        if (error != ErrorCode.None)
        {
            Leave();
            return;
        }
        drops = reply!.DropDatas;
        AtClose(DataMgr.Inst.HoldBack(drops.Drop2List()));
        Comps.mTmpScoreL.Value = Change(ownScore, reply.PlayerDeltaScore, arena.GetWinScoreSettleAddition(reply.PlayerDeltaScore));
        if (rival is not null) Comps.mTmpScoreR.Value = Change(rival.RankScore, reply.EnemyDeltaScore, 0);
        var coins = drops.FirstOrDefault(drop => drop.GetPropCfg()?.Type == PropsType.ArenaCoin) is { } won ? (int)BigInteger.Parse(won.Num, CultureInfo.InvariantCulture) : 0;
        var bonus = arena.GetCoinAddition(coins);
        Comps.mTmpCoinL.Value = coins == 0 ? "0" : $"+{coins - bonus}{Bonus(bonus)}";
    }

    static string Change(int score, int change, int bonus) =>
        change < 0 ? $"{score:N0} <color={LossColor}>{change}</color>" : $"{score:N0} <color={PlusColor}>+{change - bonus}</color>{Bonus(bonus)}";

    /// <summary>What the gifts have brought.</summary>
    static string Bonus(int bonus) => bonus < 1 ? "" : $"<color={BonusColor}>(+{bonus})</color>";
}

public sealed partial class ArenaBattleSettleRoleComps
{
    public void Show(PlayerBaseData player) => ArenaWindows.ShowCard(mPlayerHeadCompsItemPlayerHead, mTmpName, mImgPlayerTitle, player);
}
