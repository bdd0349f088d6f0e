namespace Halvost.UI;

/// <summary>The last duels, and revenge for those that were lost.</summary>
[Window(Constants.UIMiddleOrder)]
public sealed class UIArenaLog : UIPopup<UIArenaLogComps>
{
    const int WonText = 5003017, LostText = 5003018;

    readonly OneAtATime requests = new();

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnResNum.Tells(PropsType.RandomRoll);
        Comps.mBtnEmpty.onClick += () =>
        {
            Close();
            UniWindowHelper.OpenWindowAsync<UIArenaPkRandList>();
        };
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Comps.mLVSRectRanks.Clear();
        Comps.mTransEmpty.SetActive(false);
        Listen<PropsNumUpdateEvent>(_ => ShowTickets());
        Comps.mTmpPower.Value = BigIntegerFormatter.AAFormat(ArenaWindows.Power);
        ShowTickets();
        Load().Forget();
    }

    void ShowTickets() => Comps.mTmpResNum.Value = ArenaWindows.Tickets;

    async Task Load()
    {
        if (!(await ArenaServices.Inst.RequestLeaguePkRecordList()).Ok || !IsOpen) return;
        var records = ArenaServices.Inst.LeagueRankRoleRecordDatas;
        Comps.mTransEmpty.SetActive(records.Count == 0);
        // The newest stands at the top.
        Comps.mLVSRectRanks.Show<ArenaLogCellComps>(records.Count, (cell, i) => Fill(cell, records[records.Count - 1 - i]));
    }

    void Fill(ArenaLogCellComps cell, LeagueRankRoleRecordData record)
    {
        var player = record.LeagueRankRoleData.BaseData;
        ArenaWindows.ShowCard(cell.mPlayerHeadCompsItemPlayerHead, cell.mTmpName, cell.mImgPlayerTitle, player);
        cell.mTmpPower.Value = BigIntegerFormatter.AAFormat(BigIntegerFormatter.ParseAAFormat2BInt(player.Power));
        cell.mTmpTime.Value = TimeHelper.ConvertFromUnixTimestamp(record.Time).ToString("MM-dd HH:mm:ss", CultureInfo.InvariantCulture);
        var isLost = record.Score < 0;
        cell.mTmpScore.Value = L10nHelper.Text(isLost ? LostText : WonText, record.Score);
        cell.mTmpScore.Color = isLost ? Palette.Brick : Palette.Moss;
        cell.mBtnPk.Node.SetActive(isLost && !record.IsSuccess);
        cell.mBtnPk.onClick = () => requests.Run(() => ArenaWindows.Fight(this, PropsType.RandomRoll, player, record.Uuid));
        cell.mBtnInfo.onClick = () => UIUserInfo.Open(player.PlayerUid).Forget();
    }
}
