namespace Halvost.UI;

/// <summary>Shortens the growth of one of the player's plants.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIFarmFertilize : UIPopup<UIFarmFertilizeComps>
{
    /// <param name="LandId">From 1.</param>
    public sealed record Args(int LandId) : WindowArgs<UIFarmFertilize>;

    const int eachText = 661033, allText = 661034;

    int landId, count;

    static int Cut => TableMgr.Tables.TbCommon.Data.FertilizerTimeCoolDown;
    static BigInteger Owned => DataMgr.Inst.GetPropsNum(PropsType.Fertilizer);

    /// <summary>As many as the plant needs and the player has.</summary>
    int Most => (int)BigInteger.Min(Owned, Math.Max(0, (int)Math.Ceiling((FarmService.Inst.Data.LandData[landId - 1].GrowEndTime - TimeHelper.GetTimeStamp()) / (double)Cut)));

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mBtnMinusPlus.onClick = () => Show(0);
        Comps.mBtnMinus.onClick = () => Show(Math.Max(0, count - 1));
        Comps.mBtnAdd.onClick = () => Show(Math.Max(count, Math.Min(Most, count + 1)));
        Comps.mBtnAddPlus.onClick = () => Show(Most);
        Comps.mBtnFertilize.onClick = () => Use().Forget();
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        landId = Given<Args>()!.LandId;
        Comps.mTmpFertilizeInfo.Value = L10nHelper.GetLanguage(eachText) + TimeHelper.Seconds2MaxUnit(Cut);
        // One is what most want.
        Show(Math.Min(1, Most));
    }

    void Show(int chosen)
    {
        count = chosen;
        Comps.mTmpUseFertilizerCnt.Value = $"{count}/{Owned}";
        Comps.mTmpFertilizeState.Value = L10nHelper.GetLanguage(allText) + TimeHelper.Seconds2MaxUnit(Cut * count);
    }

    async Task Use()
    {
        if (ShowCommonTipsEvent.CheckPropsNumThenSendTips(PropsType.Fertilizer, 0, 1) || count < 1) return;
        UIFarm.Hold(landId - 1);
        if ((await FarmService.Inst.RequestFertilize(landId, count)).Ok)
        {
            UniWindowHelper.GetWindow<UIFarmPlantInfo>()?.Close();
            if (IsOpen) Close();
            UIFarm.PlayFertilize(landId - 1).Forget();
        }
        else UIFarm.LetGo(landId - 1);
    }
}
