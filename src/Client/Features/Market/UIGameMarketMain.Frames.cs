namespace Halvost.UI;

// The frames beside the workbench that was touched.
public sealed partial class UIGameMarketMain
{
    const int NeedsText = 5028006;
    const float Edge = 12, Below = 30;

    /// <summary>The workbench of the open frame, -1 for none.</summary>
    int curType = -1;

    void CreateFrames()
    {
        Comps.mBtnUnlockMask.onClick = Comps.mBtnUpgradeMask.onClick = CloseFrame;
        Comps.mBtnUnlock.onClick = () =>
        {
            if (Store.UnlockMarketWorkbench(curType)) CloseFrame();
        };
        Comps.mBtnUpgrade.onClick = Raise;
        // Held, it ends when the coins do, and says nothing.
        Comps.mBtnUpgrade.onPress = () =>
        {
            if (curType >= 0 && Data.Coins >= Data.UpgradeCost(curType)) Raise();
        };
        Comps.mBtnNewBench.Ends(() => Comps.mDAnimNewBench.Node.SetActive(false));
    }

    /// <summary>It happens three times in a week. The first workbench is there from the beginning.</summary>
    void ShowNewBench(int type)
    {
        if (type == 0) return;
        SpriteLoadHelper.LoadSprite(Comps.mImgNewBench, $"market/bench-{type + 1}");
        Comps.mTmpNewBenchNumber.Value = NameOf(type);
        Comps.mDAnimNewBench.Node.SetActive(true);
        Comps.mDAnimNewBench.Restart();
        UniSoundHelper.PlayMoment("MarketGrows");
    }

    void HideFrames()
    {
        curType = -1;
        Comps.mDAnimNewBench.Node.SetActive(false);
        Comps.mTransUnlock.SetActive(false);
        Comps.mTransUpgrade.SetActive(false);
    }

    void OnBench(int type)
    {
        if (Data.CanUnlock(type)) ShowFrame(type, Comps.mTransUnlock, Comps.mRectUnlockFrame, Comps.mImgUnlockArrow.Node);
        else if (Store.HasWorkbenchSiteCanUnlock(type))
        {
            SounndPlayEvent.SendEventMessage(SoundType.CommonRewardAppear);
            Store.UnlockMarketWorkbenchSite(type);
        }
        else if (Data.WorkbenchLevel(type) == 0)
            ShowCommonTipsEvent.SendEventMessage(L10nHelper.Text(NeedsText, NameOf(type - 1), TableMgr.Tables.TbMarketWorkbench.Get(type).UnlockFrontLevel));
        else ShowFrame(type, Comps.mTransUpgrade, Comps.mRectUpgradeFrame, Comps.mImgUpgradeArrow.Node);
    }

    static string NameOf(int type) => L10nHelper.Text(TableMgr.Tables.TbMarketWorkbench.Get(type).Name);

    /// <summary>Below the workbench, so that everybody is still to be seen; its arrow points at it.</summary>
    void ShowFrame(int type, Node layer, Node frame, Node arrow)
    {
        curType = type;
        var bench = Comps.mMarketWorkbenchCompsBenches[type].Root;
        var at = layer.WorldToLocal(bench.LocalToWorld(new(bench.Rect.Center.X, bench.Rect.Y)));
        var half = (Screen.CanvasWidth - frame.SizeDelta.X) / 2 - Edge;
        frame.Pivot = new(0.5f, 1);
        frame.AnchoredPosition = new(Math.Clamp(at.X, -half, half), at.Y - Below);
        arrow.AnchoredPosition = arrow.AnchoredPosition with { X = at.X - frame.AnchoredPosition.X };
        layer.SetActive(true);
        RefreshFrame();
        UniWindowHelper.PlayWindowAnim(true, frame);
    }

    void CloseFrame()
    {
        curType = -1;
        foreach (var (layer, frame) in ((Node, Node)[])[(Comps.mTransUnlock, Comps.mRectUnlockFrame), (Comps.mTransUpgrade, Comps.mRectUpgradeFrame)])
            if (layer.ActiveSelf) UniWindowHelper.PlayWindowAnim(false, frame, () => layer.SetActive(curType >= 0 && layer.ActiveSelf));
    }

    void RefreshFrame()
    {
        if (curType < 0) return;
        var (row, coins) = (TableMgr.Tables.TbMarketWorkbench.Get(curType), Store.GetPropsNum(PropsType.MarketCoin));
        if (Data.WorkbenchLevel(curType) is not (var level and > 0))
        {
            Comps.mTmpUnlockName.Value = NameOf(curType);
            Comps.mTmpUnlockPrice.ShowPrice(PropsType.MarketCoin, row.UnlockCost, coins);
            if (row.UnlockCost.IsZero) Comps.mTmpUnlockPrice.Value = L10nHelper.Text(TextId.Free);
            return;
        }
        Comps.mTmpUpgradeName.Value = NameOf(curType);
        Comps.mTmpUpgradeLevel.Value = Amounts.Level(level);
        for (var i = 0; i < Comps.mMarketStarCompsStarBgList.Count; i++)
        {
            Comps.mMarketStarCompsStarBgList[i].Root.SetActive(i < row.StarLevel.Count);
            Comps.mMarketStarCompsStarBgList[i].mTransLit.SetActive(i < row.StarLevel.Count && level >= row.StarLevel[i]);
        }
        ShowWayToStar(row.StarLevel, level);
        Comps.mTmpReward.Value = Amounts.Of(PropsType.MarketCoin, Data.SalePrice(curType));
        Comps.mTmpProductTime.Value = Seconds(Data.WorkTime(curType));
        var isTop = Data.IsAtTop(curType);
        var less = isTop ? 0 : Data.WorkTime(curType) - Data.WorkTime(curType, level + 1);
        Comps.mTmpProductTimeNext.Node.SetActive(less > 0);
        Comps.mTmpProductTimeNext.Value = "-" + Seconds(less);
        var more = isTop ? 0 : Data.SalePrice(curType, level + 1) - Data.SalePrice(curType);
        Comps.mTmpRewardNext.Node.SetActive(!more.IsZero);
        Comps.mTmpRewardNext.Value = "+" + Amounts.Of(PropsType.MarketCoin, more);
        Comps.mTmpUpgradePrice.ShowPrice(PropsType.MarketCoin, Data.UpgradeCost(curType), coins);
        Comps.mBtnUpgrade.Node.SetActive(!isTop);
        Comps.mTransTop.SetActive(isTop);
    }

    static string Seconds(float time) => string.Create(CultureInfo.InvariantCulture, $"{time:0.##}s");

    void ShowWayToStar(List<int> stars, int level)
    {
        var next = stars.FindIndex(star => star > level);
        var (lower, upper) = (next > 0 ? stars[next - 1] : 1, next < 0 ? level : stars[next]);
        Comps.mSliderStar.Value = next < 0 ? 1 : (float)(level - lower) / (upper - lower);
        Comps.mTmpStar.Value = next < 0 ? "" : $"{level}/{upper}";
    }

    void Raise()
    {
        if (curType < 0 || !Store.UpgradeWorkbench(curType)) return;
        SounndPlayEvent.SendEventMessage(SoundType.CommonEnhance);
    }
}
