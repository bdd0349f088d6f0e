using Cfg.Equipment;

namespace Halvost.UI;

/// <summary>Enhances the six places of a worn piece.</summary>
[Window(Constants.UIBottomOrder)]
public sealed partial class UIEquipmentEnhance : UIPopup<UIEquipmentEnhanceComps>
{
    /// <param name="Place">For who is to look at one.</param>
    public sealed record Args(EquipmentType Type, int? Place = null) : WindowArgs<UIEquipmentEnhance>;

    const int FirstText = 408008, BreakText = 408009, NextText = 408010;
    const string enhanceEffPath = "Assets/Res/Prefabs/UIEffects/Trans_EffEnhanceHammer.prefab", enhanceGridEffPath = "Assets/Res/Prefabs/UIEffects/Trans_Enhance.prefab";

    /// <summary>From the info button to the middle of the bubble, and to its arrow.</summary>
    const float BubbleShift = 100, BubbleReach = 82, ArrowReach = -64;

    static readonly string[] effects = [enhanceEffPath, enhanceGridEffPath];

    int selectingPos = -1;
    int bubblePos = -1;

    public EquipmentType Type { get; private set; }

    /// <summary>The cell of the selected place.</summary>
    public EquipmentEnhanceComps? SelectingStatsComps { get; private set; }

    /// <summary>The selected place can rise now.</summary>
    public bool CanRise => Comps.mTransCost.ActiveSelf && !Comps.mTransMax.ActiveSelf && (Comps.mTransBreak.ActiveSelf ? Comps.mTmpBreak : Comps.mTmpGold).Color == Color.White;

    static DataMgr Store => DataMgr.Inst;
    CfgEquipmentEnhance Row => TableMgr.Tables.TbEquipmentEnhance.Get(Type);
    int Level => Store.GetEquipmentEnhancePosLevel((int)Type, selectingPos);
    Item BreakItem => Row.BreakCost[0].Values.First().Cost;

    protected override void OnCreate()
    {
        base.OnCreate();
        Comps.mOBtnMask.onClick = CloseAnimated;
        Comps.mBtnBed.ShowsDisabled = false;
        Comps.mBtnBed.onPress = OnStatsEnhance;
        Comps.mBtnBed.onUp = OnStatsEnhanceOver;
        Comps.mBtnStock.onClick = () => UniWindowHelper.ShowResTips(BreakItem.Id, Comps.mImgStock.Node.WorldPosition);
        foreach (var cell in Comps.mEquipmentEnhanceCompsEnhanceList)
        {
            cell.mBtnBg.onClick = () => SetSelectingPos(cell.Pos);
            cell.mBtnInfo.onClick = () => ShowStatsTips(cell);
        }
    }

    protected override void OnRefresh()
    {
        base.OnRefresh();
        pile.Drop();
        AssetMgr.Inst.PreCacheAsset(effects);
        AtClose(() => AssetMgr.Inst.ReleaseAssets(effects));
        Listen<PropsNumUpdateEvent>(e =>
        {
            if (e.Cfg.Id != BreakItem.Id) return;
            RefreshStock();
            RefreshPanel();
        });
        Listen<UIResNumUpdateEvent>(e =>
        {
            if (e.Type == PropsType.Gold) RefreshPanel();
        });
        // Automatic merging goes on below.
        Listen<CombineEquipmentUpdateEvent>(e =>
        {
            if (e.Type == Type) RefreshAll();
        });

        (Type, var asked) = Given<Args>()!;
        selectingPos = asked ?? selectingPos;
        selectingPos = Math.Clamp(selectingPos, 0, Comps.mEquipmentEnhanceCompsEnhanceList.Count - 1);
        Comps.mTmpTitle.Value = L10nHelper.Text(TextId.EnhancePiece, Type.GetLanguage());
        for (var i = 0; i < Comps.mEquipmentEnhanceCompsEnhanceList.Count; i++) Comps.mEquipmentEnhanceCompsEnhanceList[i].SetUp(Type, i);
        SpriteLoadHelper.LoadSprite(Comps.mImgStock, TableMgr.Tables.TbProps.Get(BreakItem.Id).Icon);
        HideStatsTips();
        RefreshAll();
        if (asked is not null) UIMainCombine.Beckon(Comps.mBtnBed.Node);
    }

    protected override void OnClose()
    {
        HideStatsTips();
        pile.Drop();
    }

    static string Text(int id, object value) => L10nHelper.Text(id, value);

    // ---- what it shows ----

    void RefreshAll()
    {
        RefreshPiece();
        RefreshStock();
        RefreshCells();
        RefreshPanel();
    }

    void RefreshPiece()
    {
        var level = Store.GetUsingEquipmentLevel(Type);
        var piece = TableMgr.Tables.TbEquipment.Get(Type, level);
        foreach (var node in (ReadOnlySpan<Node>)[Comps.mTmpName.Node, Comps.mTmpRarity.Node, Comps.mTmpLevel.Node, Comps.mImgEquip.Node]) node.SetActive(piece is not null);
        SpriteLoadHelper.LoadRarityBg(Comps.mImgRarity, piece?.Rarity ?? RarityType.Common);
        if (piece is null) return;
        Comps.mTmpName.Value = L10nHelper.Text(piece.Name);
        Comps.mTmpRarity.Value = piece.Rarity.GetLanguage();
        Comps.mTmpRarity.Color = Constants.RarityInks[(int)piece.Rarity - 1];
        SpriteLoadHelper.LoadSprite(Comps.mImgEquip, piece.GetIconPath());
        Comps.mTmpLevel.Value = Amounts.Level(level);
    }

    void RefreshStock() => Comps.mTmpStock.Value = BigIntegerFormatter.AAFormat(Store.GetPropsNum(BreakItem.Id));

    void RefreshCells()
    {
        foreach (var cell in Comps.mEquipmentEnhanceCompsEnhanceList)
        {
            var isSelected = cell.Pos == selectingPos;
            if (isSelected) SelectingStatsComps = cell;
            cell.mTransLight.SetActive(isSelected);
            cell.Show(isSelected ? pile.Levels : 0);
        }
    }

    /// <summary>The button, which tells what it does next and what that costs.</summary>
    void RefreshPanel()
    {
        var isLocked = Store.IsEquipmentEnhancePosLocked((int)Type, selectingPos);
        var (isDue, equipLevel, price) = Store.GetEquipmentEnhancePosNeedBreakCost((int)Type, selectingPos, pile.Levels);
        var level = Level + pile.Levels;
        var isBelowTop = level < Row.Stats.Count;
        var isBlocked = isLocked || isDue && Store.GetUsingEquipmentLevel(Type) < equipLevel;

        Comps.mTransLock.SetActive(isBlocked);
        Comps.mTmpUnlockTip.Node.SetActive(isBlocked);
        Comps.mTmpUnlockTip.Value = L10nHelper.Text(TextId.NeedsPieceLevel, isLocked ? Row.UnlockLevels[selectingPos] : equipLevel);
        Comps.mTmpState.Value = L10nHelper.Text(level == 0 ? FirstText : isDue ? BreakText : NextText);
        SpriteLoadHelper.LoadSprite(Comps.mImgBed, isBlocked || !isBelowTop ? "kit/button-gray" : "kit/button-gold");
        // A finger that has reached the top must still be heard when it lets go.
        Comps.mBtnBed.interactable = isBelowTop || pile.Levels > 0;
        Comps.mTransCost.SetActive(!isBlocked);
        Comps.mTransGold.SetActive(isBelowTop && !isDue);
        Comps.mTransBreak.SetActive(isBelowTop && isDue);
        Comps.mTransMax.SetActive(!isBelowTop);
        if (!isBelowTop) return;
        if (isDue)
        {
            Comps.mTmpBreak.ShowPrice(Comps.mImgBreak, price.Id, price.Num);
        }
        else Comps.mTmpGold.ShowPrice(PropsType.Gold, Row.Stats[level][selectingPos].Cost, Gold - pile.Cost);
    }

    // ---- places ----

    public void SetSelectingPos(int pos)
    {
        // What another finger has piled up belongs to the place it was meant for.
        if (pos != selectingPos) pile.Drop();
        selectingPos = pos;
        HideStatsTips();
        RefreshCells();
        RefreshPanel();
        EquipmentEnhanceSelectEvent.SendEventMessage(Type, pos);
    }

    void ShowStatsTips(EquipmentEnhanceComps cell)
    {
        if (bubblePos == cell.Pos)
        {
            HideStatsTips();
            return;
        }
        bubblePos = cell.Pos;
        var stat = TableMgr.Tables.TbStats.Get(Row.Stats[0][cell.Pos].Stats.Type);
        // The places stand in two columns.
        var side = cell.Pos % 2 == 0 ? 1 : -1;
        var bubble = Comps.mTransBubble;
        Comps.mTmpBubble.Value = $"{L10nHelper.Text(stat.Name)}: {L10nHelper.Text(stat.Desc)}";
        bubble.SetActive(true);
        bubble.WorldPosition = cell.mBtnInfo.Node.WorldCenter;
        bubble.AnchoredPosition += new Vector2(BubbleShift * side, 0);
        Comps.mRectBubble.AnchoredPosition = new(BubbleReach * side, 0);
        Comps.mTransArrowLeft.SetActive(side > 0);
        Comps.mTransArrowRight.SetActive(side < 0);
        Comps.mTransArrowLeft.AnchoredPosition = new(ArrowReach - 14, 0);
        Comps.mTransArrowRight.AnchoredPosition = new(14 - ArrowReach, 0);
        UniWindowHelper.PlayWindowAnim(true, bubble);
    }

    void HideStatsTips()
    {
        bubblePos = -1;
        Comps.mTransBubble.SetActive(false);
    }
}
