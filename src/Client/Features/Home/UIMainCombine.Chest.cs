namespace Halvost.UI;

// The chest: opening it, its price and its experience.
public sealed partial class UIMainCombine
{
    const int ChestName = 5027510, ChestLevelUp = 5027520;
    const double SlowestRepeat = 0.15, FastestRepeat = 0.085;

    int chestLevel;

    Vector2 ChestPosition => Comps.mSpineChest.Node.WorldCenter;

    public bool CanPayChest => DataMgr.Inst.UIGoldNum >= ChestCost(chestLevel);

    BigInteger ChestCost(int level) => TableMgr.Tables.TbEquipmentChestCost.Get(SelectingType, level)?.Cost ?? CombineBoard.NoPrice;

    /// <param name="showTips">The player asked for it himself.</param>
    void OpenBox(bool showTips)
    {
        var data = DataMgr.Inst;
        if (data.UIGoldNum < ChestCost(data.GetEuipmentChestLevelExp(SelectingType).Level))
        {
            if (showTips) TellNoGold(Comps.mTmpChestCost.Node);
            return;
        }
        var room = data.GetGridsEmptyIndex(SelectingType);
        if (room == -1)
        {
            if (showTips) OnBoardFull();
            return;
        }
        if (showTips && shown[room] > 0) ShowCommonTipsEvent.SendGoodNews(SpareTip);
        var button = Comps.mBtnOpen;
        if (button.IsPress) button.m_LongPressIntervalTime = (float)Math.Max(FastestRepeat, SlowestRepeat - 0.02 * button.PressTime);
        Play(SoundType.EquipmentSummon);
        CombineBuyEquipmentEvent.SendEventMessage(SelectingType);
        PlayEffect("Trans_EffChestOpen", ChestPosition);
        Comps.mSpineChest.SetAnimation(0, "open");
        Comps.mSpineChest.AddAnimation(0, "idle", true);
    }

    /// <summary>Shows what could merge; only when nothing can does the player need words.</summary>
    void OnBoardFull()
    {
        DataMgr.Inst.GetCoupleGridIndexs(SelectingType, pairs);
        if (pairs.Count > 0)
        {
            HintPair(pairs[0]);
            return;
        }
        ShowCommonTipsEvent.SendEventMessage(NoRoomTip);
        if (DataMgr.Inst.GetGridsNextLockGrid(SelectingType) is >= 0 and < CellCount and var next) Beckon(GetIndexGridItem(next).Root);
    }

    void OnChestExp(CombineChestExpUpdateEvent e)
    {
        if (e.Type != SelectingType) return;
        var before = chestLevel;
        RefreshEquipmentChestInfo(true);
        if (e.IsUpgraded && before > 0) ShowChestUpgrade(before, e.Level);
    }

    void RefreshEquipmentChestInfo(bool animate)
    {
        var (level, exp, need, rarity) = DataMgr.Inst.GetEuipmentChestLevelExp(SelectingType);
        var isTop = need == int.MaxValue;
        Comps.mTmpChestLv.Value = $"{Amounts.Level(level)}  {L10nHelper.Text(ChestName + (int)rarity)}";
        Comps.mTmpChestExp.Value = isTop ? L10nHelper.Text(TextId.TopLevel) : $"{exp:N0}/{need:N0}";
        var fraction = isTop || need == 0 ? 1 : (float)exp / need;
        var (bar, light) = (Comps.mSliderLevelExp, Comps.mRImgExpLight);
        Tween.Kill(bar);
        if (animate)
        {
            // A new level begins at the left again.
            if (level != chestLevel) bar.Value = 0;
            bar.DoValue(fraction, 0.4).SetEase(Ease.OutQuad);
            if (!Tween.IsTweening(light))
            {
                light.Node.SetActive(true);
                light.UvRect = new(1, 0, 1, 1);
                light.DoUv(new(-1, 0), 0.4).OnComplete(() => light.Node.SetActive(false));
            }
        }
        else bar.Value = fraction;
        if (level != chestLevel || !animate)
        {
            Comps.mSpineChest.SetSkin(((int)rarity).ToString(CultureInfo.InvariantCulture));
            Comps.mSpineChest.SetLook("logo", SelectingType.ToString());
        }
        chestLevel = level;
        RefreshChestCost();
    }

    void RefreshChestCost()
    {
        var cost = ChestCost(chestLevel);
        Comps.mTmpChestCost.Value = BigIntegerFormatter.AAFormat(cost);
        Comps.mTmpChestCost.Color = DataMgr.Inst.UIGoldNum >= cost ? Color.White : tooExpensive;
    }

    void RefreshPrices()
    {
        RefreshChestCost();
        if (DataMgr.Inst.GetGridsNextLockGrid(SelectingType) is >= 0 and < CellCount and var next) GetIndexGridItem(next).ShowPrice(GridCost(next), DataMgr.Inst.UIGoldNum);
    }

    void ShowChestUpgrade(int oldLevel, int newLevel)
    {
        var (group, node) = (Comps.mGroupChestUpgrade, Comps.mGroupChestUpgrade.Node);
        Tween.Kill(group);
        Tween.Kill(node);
        Comps.mTmpUpgradeTypeTxt.Value = L10nHelper.Text(ChestLevelUp, SelectingType.GetLanguage());
        Comps.mTmpChestOldLv.Value = Amounts.Level(oldLevel);
        Comps.mTmpChestNewLv.Value = Amounts.Level(newLevel);
        node.SetActive(true);
        (group.Alpha, node.LocalScale) = (1, new(0.5f));
        node.DoScale(1, 0.3).SetEase(Ease.OutBack);
        group.DoFade(0, 0.3).SetDelay(1.3).OnComplete(() => node.SetActive(false));
        Play(SoundType.CharacterUpgrade);
        PlayEffect("confetti", node.WorldPosition);
    }
}
