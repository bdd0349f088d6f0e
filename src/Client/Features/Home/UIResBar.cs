namespace Halvost.UI;

/// <summary>The counts of gold and gems at the top of the home screen: those to show, without what is still flying here.</summary>
[Window(Constants.UIMiddleOrder)]
public sealed class UIResBar : UIWindow<UIResBarComps>
{
    readonly EventGroup eventGroup = new();

    /// <summary>World positions, for what flies to them.</summary>
    public Vector2 GoldIconPos => Comps.mImgGold.Node.WorldPosition;
    public Vector2 GemIconPos => Comps.mImgGem.Node.WorldPosition;

    protected override void OnCreate()
    {
        eventGroup.AddListener<UIResNumUpdateEvent>(e => Show(e.Type, e.NewNum));
        eventGroup.AddListener<FloatItemArriveEvent>(OnArrived);
        eventGroup.AddListener<WindowClosedEvent>(_ => Rest());
        Comps.mBtnGold.Tells(PropsType.Gold);
        Comps.mBtnGem.ShowsDisabled = false;
        Comps.mBtnGem.onClick += ToShop;
    }

    static void ToShop()
    {
        // Whoever left that question would lose the fight.
        if (UniWindowHelper.HasWindow<UIContinueBoss>()) return;
        // The mine lies over the shop.
        if (!UniWindowHelper.CheckTopWindowName<UIMainTab>()) UniWindowHelper.BackToMain();
        OpenMainTabUIEvent.SendEventMessage(UIMainTab.Tab_Shop, UIShop.GemPage);
    }

    /// <summary>The cross of most pages lies on the plus of the gems: a second click is not meant for it.</summary>
    void Rest()
    {
        const double pause = 0.5;
        Comps.mBtnGem.interactable = false;
        Tween.Kill(Comps.mBtnGem);
        Tween.DelayedCall(pause, () => Comps.mBtnGem.interactable = true).SetUpdate(true).SetId(Comps.mBtnGem);
    }

    protected override void OnRefresh()
    {
        Show(PropsType.Gold, DataMgr.Inst.UIGoldNum);
        Show(PropsType.Gem, DataMgr.Inst.UIGemNum);
    }

    protected override void OnDestroy() => eventGroup.Clear();

    void Show(PropsType type, BigInteger count)
    {
        if (type == PropsType.Gold) Comps.mTmpGold.Value = Amounts.Of(type, count);
        else if (type == PropsType.Gem) Comps.mTmpGem.Value = Amounts.Of(type, count);
    }

    void OnArrived(FloatItemArriveEvent e)
    {
        if (e.Type is not (PropsType.Gold or PropsType.Gem)) return;
        var icon = (e.Type == PropsType.Gold ? Comps.mImgGold : Comps.mImgGem).Node;
        Tween.Kill(icon);
        icon.LocalScale = new(1.25f);
        icon.DoScale(1, 0.2);
    }
}
