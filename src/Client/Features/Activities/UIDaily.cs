namespace Halvost.UI;

/// <summary>Comes up by itself once a day and takes the day's gift; then the player may close it.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIDaily : UIPopup<UIDailyComps>
{
    const double FillDelay = 0.2, CellDelay = 0.1, ClaimDelay = 0.95;

    CancellationTokenSource? show;

    protected override void OnRefresh()
    {
        base.OnRefresh();
        Comps.mBtnClose.Node.SetActive(false);
        foreach (var cell in Cells) cell.mTransanim.LocalScale = default;
        show = new();
        Show(show.Token).Forget();
    }

    protected override void OnClose() => show?.Cancel();

    List<DailyCellComps> Cells => [.. Comps.mDailyCellCompsCellList, Comps.mDailyCellCompsBig];

    async Task Show(CancellationToken closed)
    {
        await Tasks.Delay(FillDelay, closed);
        var (gifts, cells, signed) = (TableMgr.Tables.TbCommon.Data.Daily7, Cells, Daily7Service.Inst.GetSignCnt());
        for (var i = 0; i < gifts.Count; i++) cells[i].Show(i, signed, gifts[i], CellDelay * i);
        await Tasks.Delay(ClaimDelay, closed);
        var (error, reply) = await Daily7Service.Inst.RequestReceiveDaily7();
        if (closed.IsCancellationRequested) return;
        if (error != ErrorCode.None)
        {
            Close();
            return;
        }
        cells[signed].Stamp();
        SounndPlayEvent.SendEventMessage(SoundType.CommonGetReward, 256);
        SdkEventHelp.Current?.Daily7(signed);
        var close = Comps.mBtnClose.Node;
        close.SetActive(true);
        close.LocalScale = default;
        var (tell, isSent) = (DataMgr.Inst.HoldBack(reply!.DropDatas.Drop2List()), false);
        close.DoScale(1, 0.2).SetDelay(0.3).SetEase(Ease.OutBack).OnComplete(Send);
        AtClose(Send);

        void Send()
        {
            if (isSent) return;
            isSent = true;
            reply.DropDatas.Handler(cells[signed].mItemPropNumCompsItem.Root);
            tell();
        }
    }
}
