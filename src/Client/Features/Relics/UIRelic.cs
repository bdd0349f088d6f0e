namespace Halvost.UI;

/// <summary>The relics in use, a place for each class, and the way to the next one.</summary>
[Window(Constants.UIBottomOrder, fullScreen: true)]
public sealed class UIRelic : UIWindow<UIRelicComps>
{
    const int ProgressText = 810001;

    static readonly Color unknown = Color.Parse("#191331b8"), away = Color.Parse("#7a6cab");

    static DataMgr Store => DataMgr.Inst;

    protected override void OnCreate()
    {
        Comps.mBtnRelicCoin.Tells(PropsType.RelicCoin);
        Comps.mBtnDraw.onClick = Store.DrawNewRelic;
        Comps.mBtnCollect.onClick = () => UniWindowHelper.OpenWindowAsync<UIRelicCollect>();
        Comps.mOBtnMissing.onClick = Comps.mBtnWhere.onClick = () =>
        {
            if (Store.GetMissingRelic() is { } relic) UniWindowHelper.OpenWindowAsync(new UIRelicSelect.Args(TableMgr.Tables.TbRelicClass.Get(relic.Class), relic.Id));
        };
    }

    protected override void OnRefresh()
    {
        Listen<PropsNumUpdateEvent>(e =>
        {
            if (e.Cfg.Type is PropsType.RelicCoin or PropsType.Relic) Draw();
        });
        Listen<ChangeUsingRelicEvent>(_ => Draw());
        this.BindRedDot(RedDotMgr.RelicDraw, Comps.mRedPointCompsDraw);
        if (Given<UISlimeTab.PageArgs>() is { IsFirst: true }) Comps.mDAnimPanel.Restart();
        Draw();
        foreach (var type in TableMgr.Tables.TbRelicClass.DataList) this.BindRedDot(DataMgr.GetRelicRedDotName(type.Class), Comps.mRelicGridCompsRelicList[(int)type.Class - 1].mRedPointCompsRedPoint);
    }

    void Draw()
    {
        Comps.mTmpRelicCoin.Value = Amounts.Of(PropsType.RelicCoin, Store.GetPropsNum(PropsType.RelicCoin));
        Comps.mTmpProgress.Value = $"{L10nHelper.Text(ProgressText)}{Store.GetOwnedRelicCount(true)}/{Store.GetTotalRelicCount(true)}";
        long now = 0;
        foreach (var relic in TableMgr.Tables.TbRelic.DataList)
            if (!relic.IsLent && Store.IsRelicOwned(relic.Id)) now += Store.GetRelicStats(relic.Id);
        var sum = BigIntegerFormatter.AAFormatPercent(now) + "%";
        Comps.mTmpOwnedEffect.Value = L10nHelper.Text(TextId.RelicEffects, sum, sum);
        DrawNext();
        foreach (var type in TableMgr.Tables.TbRelicClass.DataList)
        {
            var cell = Comps.mRelicGridCompsRelicList[(int)type.Class - 1];
            if (Store.CheckRelicClassIsLocked(type.Class)) cell.InitLock(type);
            else cell.InitGrid(type, Store.GetUsingRelicId((int)type.Class));
        }
    }

    void DrawNext()
    {
        var (next, missing) = (Store.GetNextRelic(), Store.GetMissingRelic());
        Comps.mTransNext.SetActive(missing is not null);
        Comps.mTransComplete.SetActive(missing is null);
        Comps.mBtnDraw.Node.SetActive(next is not null);
        Comps.mOBtnMissing.Node.SetActive(next is null && missing is not null);
        Comps.mBtnWhere.Node.SetActive(next is null && missing is not null);
        // What he will unearth is a surprise; what he can't is shown to him.
        Comps.mTmpNext.Node.SetActive(next is not null);
        if ((next ?? missing) is { } shown) SpriteLoadHelper.LoadSprite(Comps.mImgNext, next is null ? shown.IconPath : shown.IconPath + "@white");
        Comps.mImgNext.Color = next is null ? away : unknown;
        if (next is null)
        {
            Comps.mTmpMissing.Value = missing is null ? "" : L10nHelper.Text(missing.Name);
            return;
        }
        var coins = Store.GetPropsNum(PropsType.RelicCoin);
        Comps.mTmpDrawCost.ShowPrice(PropsType.RelicCoin, next.Cost, coins);
        Comps.mTransDrawGray.SetActive(coins < next.Cost);
    }
}
