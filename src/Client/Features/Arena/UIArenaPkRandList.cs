namespace Halvost.UI;

/// <summary>Opponents whom chance has drawn from those who stand near the player. Each costs a ticket.</summary>
[Window(Constants.UIMiddleOrder)]
public sealed class UIArenaPkRandList : UIPopup<UIArenaPkRandListComps>
{
    const int OthersText = 5003013;

    readonly OneAtATime requests = new();

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnResNum.Tells(PropsType.RandomRoll);
        Comps.mBtnRefresh.onClick += () => requests.Run(
            () => ShowCommonTipsEvent.CheckPropsAndSendEventMessage([TableMgr.Tables.TbCommon.Data.ArenaRandRefCostProp]) ? Task.CompletedTask : Load(true), OneAtATime.Rest);
        Comps.mBtnFreeRefresh.onClick += () => requests.Run(() => Load(true), OneAtATime.Rest);
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Comps.mLVSRectRanks.Clear();
        Listen<ArenaDataChangeEvent>(_ => ShowCounts());
        Listen<PropsNumUpdateEvent>(_ => ShowCounts());
        ShowCounts();
        requests.Run(() => Load(false));
    }

    void ShowCounts()
    {
        var common = TableMgr.Tables.TbCommon.Data;
        var left = common.ArenaRankPkDayFreeNum - ArenaServices.Inst.Data.RankPkFreeCnt;
        var isFree = left > 0;
        Comps.mTmpResNum.Value = ArenaWindows.Tickets;
        Comps.mTmpPower.Value = BigIntegerFormatter.AAFormat(ArenaWindows.Power);
        Comps.mBtnFreeRefresh.Node.SetActive(isFree);
        Comps.mTransGemRef.SetActive(!isFree);
        Comps.mTmpFreeRefresh.Value = L10nHelper.Text(OthersText, left, common.ArenaRankPkDayFreeNum);
        Comps.mTmpRefreshPrice.ShowPrice(Comps.mImgRefreshPrice, common.ArenaRandRefCostProp.Id, common.ArenaRandRefCostProp.Num);
    }

    async Task Load(bool refresh)
    {
        if (!(await ArenaServices.Inst.RequestLeaguePkList(refresh)).Ok || !IsOpen) return;
        ShowCounts();
        var rivals = ArenaServices.Inst.LeagueRankRolePkDatas;
        Comps.mLVSRectRanks.Show<ArenaPkRandCellComps>(rivals.Count, (cell, i) => Fill(cell, rivals[i]));
    }

    void Fill(ArenaPkRandCellComps cell, LeagueRankRoleData rival)
    {
        var player = rival.BaseData;
        ArenaWindows.ShowCard(cell.mPlayerHeadCompsItemPlayerHead, cell.mTmpName, cell.mImgPlayerTitle, player);
        cell.mTmpPower.ShowRival(player);
        cell.mTmpWinScore.Value = ArenaWindows.WinScore(PropsType.RandomRoll, rival.RankScore);
        cell.mBtnInfo.onClick = () => UIUserInfo.Open(player.PlayerUid).Forget();
        cell.mBtnPk.onClick = () => requests.Run(() => ArenaWindows.Fight(this, PropsType.RandomRoll, player));
    }
}
