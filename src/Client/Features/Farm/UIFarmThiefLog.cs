namespace Halvost.UI;

/// <summary>The thieves of a harvested plant.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIFarmThiefLog : UIPopup<UIFarmThiefLogComps>
{
    public sealed record Args(RepeatedField<OperateLog> Log) : WindowArgs<UIFarmThiefLog>;

    protected override void OnRefresh()
    {
        base.OnRefresh();
        var thefts = Given<Args>()!.Log.Where(entry => entry.Operate == LandOperate.Steal).ToList();
        Comps.mTransNoThief.SetActive(thefts.Count == 0);
        for (var i = 0; i < Comps.mThiefLogCompsLogList.Count; i++)
        {
            var row = Comps.mThiefLogCompsLogList[i];
            row.Root.SetActive(i < thefts.Count);
            if (i >= thefts.Count) continue;
            var (theft, who) = (thefts[i], thefts[i].PlayerInfo ?? new());
            UIHelper.RefreshShowHead(row.mPlayerHeadCompsItemPlayerHead, who.HeadId, who.HeadBoxId);
            row.mTmpName.Value = Text.Escape(UIFarm.NameOf(who));
            row.mTmpLogTime.Value = TimeHelper.ConvertFromUnixTimestamp(theft.OperateTime).ToString("yyyy-MM-dd\nHH:mm:ss", CultureInfo.InvariantCulture);
            FarmCells.ShowFlowers(row.mRewardPropCompsFlowerList, theft.DropDatas);
            row.mBtnGoVisit.onClick = () => Visit(who.PlayerUid).Forget();
        }
    }

    async Task Visit(int uid)
    {
        if (!await FarmService.Inst.VisitPlayerFarmOf(uid)) return;
        if (IsOpen) Close();
        UniWindowHelper.GetWindow<UIFarmVisit>()?.Close();
    }
}

/// <summary>What happened to a plant, the last first.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIFarmPlantLog : UIPopup<UIFarmPlantLogComps>
{
    public sealed record Args(RepeatedField<OperateLog> Log) : WindowArgs<UIFarmPlantLog>;

    protected override void OnRefresh()
    {
        base.OnRefresh();
        var log = Given<Args>()!.Log.Reverse().ToList();
        Comps.mLVSRectPlantLog.Show<PlantLogComps>(log.Count, (row, i) => row.Show(log[i]));
    }
}
