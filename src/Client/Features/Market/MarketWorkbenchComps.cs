namespace Halvost.UI;

public sealed partial class MarketWorkbenchComps
{
    const double SecondsBetweenShines = 0.3;

    int type;
    double shone;

    public void Init(int type, Action onClick)
    {
        this.type = type;
        SpriteLoadHelper.LoadSprite(mImgTable, $"market/table-{type + 1}");
        SpriteLoadHelper.LoadSprite(mImgPlotItem, MarketScene.ItemIcon(type));
        foreach (var site in mMarketSiteCompsBeds) SpriteLoadHelper.LoadSprite(site.mImgTool, $"market/tool-{type + 1}");
        mBtnBench.onClick = () =>
        {
            Tween.Kill(mRectBody);
            mRectBody.LocalScale = new(1);
            mRectBody.DoPunchScale(0.1f, 0.2, 1);
            SounndPlayEvent.SendEventMessage(SoundType.CommonTouch);
            onClick();
        };
    }

    /// <summary>What it is, and whether the coins are there for more.</summary>
    public void Refresh(GameMarketData data)
    {
        var (level, coins, row) = (data.WorkbenchLevel(type), data.Coins, TableMgr.Tables.TbMarketWorkbench.Get(type));
        mTransPlot.SetActive(level == 0);
        mTransTable.SetActive(level > 0);
        if (level == 0)
        {
            var canUnlock = data.CanUnlock(type);
            SpriteLoadHelper.LoadSprite(mImgPlot, canUnlock ? "market/plot-open" : "market/plot-shut");
            mImgPlotItem.Node.SetActive(canUnlock);
            mRectCost.SetActive(canUnlock && row.UnlockCost.Sign > 0);
            mImgLock.Node.SetActive(!canUnlock);
            mTmpCost.ShowPrice(PropsType.MarketCoin, row.UnlockCost, coins);
            mAnimArrow.Node.SetActive(canUnlock && coins >= row.UnlockCost);
            return;
        }
        mTmpLevel.Value = Amounts.Level(level);
        for (var site = 0; site < mMarketSiteCompsBeds.Count; site++)
        {
            var isOpen = data.IsSiteOpen(type, site);
            mMarketSiteCompsBeds[site].Root.SetActive(site < data.SiteCount(type));
            mMarketSiteCompsBeds[site].mTransBed.SetActive(isOpen);
            mMarketSiteCompsBeds[site].mTransUnlockBox.SetActive(!isOpen);
        }
        mAnimArrow.Node.SetActive(data.OpenSites(type) > 0 && !data.IsAtTop(type) && coins >= data.UpgradeCost(type));
    }

    /// <summary>Who works there now shows in the light.</summary>
    public void ShowWork(MarketSim sim)
    {
        for (var site = 0; site < mMarketSiteCompsBeds.Count; site++) mMarketSiteCompsBeds[site].mTransWorking.SetActive(sim.IsWorking(type, site));
    }

    public void ShowOpened(int site)
    {
        var bed = mMarketSiteCompsBeds[site];
        Effects.Play("merge", bed.Root, default);
        bed.mTransBed.LocalScale = new(0.3f);
        bed.mTransBed.DoScale(1, 0.35).SetEase(Ease.OutBack);
    }

    /// <summary>The button may be held: then not each level shines, but each star.</summary>
    public void ShowRaised(int level)
    {
        if (TableMgr.Tables.TbMarketWorkbench.Get(type).StarLevel.Contains(level))
        {
            SounndPlayEvent.SendEventMessage(SoundType.CommonEnhanceAll);
            Effects.Play("confetti", Root, new(0, 40));
        }
        if (Time.UnscaledNow - shone < SecondsBetweenShines) return;
        shone = Time.UnscaledNow;
        Effects.Play("merge", Root, new(0, 40));
        Tween.Kill(mRectBody);
        mRectBody.LocalScale = new(1);
        mRectBody.DoPunchScale(0.08f, 0.2, 1);
    }
}
