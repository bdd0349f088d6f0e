namespace Halvost.UI;

/// <summary>Fills the cell of a skill, pet or piece of gear.</summary>
public static class PropEquipCompsExt
{
    const int TopLevel = 99;

    static readonly Vector2 barFullSize = new(92, 19), barDefSize = new(0, 19);
    static readonly Color usedColor = new(0.7f, 0.7f, 0.7f, 0.7f);

    public static void InitData(this PropComps cell, PropsType propsType, bool isOwn, bool isUsing, RarityType rarity, int level, BigInteger num)
    {
        SpriteLoadHelper.LoadRarityBg(cell.mImgRarity, rarity);
        cell.mTranslock.SetActive(!isOwn);
        cell.mTransmask.SetActive(!isOwn);
        cell.mImgStrategyIconMask.Node.SetActive(!isOwn);
        cell.SetLevelData(propsType, isOwn, level, num);
        cell.SetUsingTips(isUsing);
    }

    public static void SetLevelData(this PropComps cell, PropsType propsType, bool isOwn, int level, BigInteger num)
    {
        cell.mTmplv.Value = isOwn ? Amounts.Level(level) : "";
        if (level > TopLevel)
        {
            cell.mTmplvProgress.Value = L10nHelper.ToLaunguageTxt(TextId.TopLevel) ?? "";
            Bars(cell, barFullSize, barDefSize, canUpgrade: false);
            return;
        }
        var rows = TableMgr.Tables.TbShardsUpgrade;
        var row = rows.GetByLevel(level) ?? rows.DataList[^1];
        var cost = propsType switch
        {
            PropsType.Skill => row.SkillCost,
            PropsType.Weapon or PropsType.Armor => row.GearCost,
            _ => row.PetCost,
        };
        cell.mTmplvProgress.Value = $"{num}/{cost}";
        if (num >= cost) Bars(cell, barDefSize, barFullSize, canUpgrade: true);
        else Bars(cell, barFullSize with { X = (float)((double)num / cost * barFullSize.X) }, barDefSize, canUpgrade: false);
    }

    static void Bars(PropComps cell, Vector2 own, Vector2 upgrade, bool canUpgrade)
    {
        Show(cell.mRectbar1, own);
        Show(cell.mRectbarUpgradle, upgrade);
        cell.mTransarrow.SetActive(canUpgrade);
    }

    static void Show(Node bar, Vector2 size)
    {
        bar.SizeDelta = size;
        bar.SetActive(size.X > 0);
    }

    public static void SetUsingTips(this PropComps cell, bool isUsing)
    {
        cell.mImgRarity.Color = cell.mImgicon.Color = isUsing ? usedColor : Color.White;
        cell.mTranstipUse.SetActive(isUsing);
    }

    public static void InitIcon(this PropComps cell, string resPath) => SpriteLoadHelper.LoadSprite(cell.mImgicon, resPath);

    public static void InitStrategyIcon(this PropComps cell, string iconPath)
    {
        cell.mImgStrategyIcon.Node.SetActive(true);
        SpriteLoadHelper.LoadSprite(cell.mImgStrategyIcon, iconPath);
        SpriteLoadHelper.LoadSprite(cell.mImgStrategyIconMask, iconPath);
    }

    public static void SwitchStrategyIcon(this PropComps cell, bool active)
    {
        cell.mImgStrategyIcon.Node.SetActive(active);
        cell.mImgStrategyIconMask.Node.SetActive(active);
    }

    public static void SetSelect(this PropComps cell, bool isSelect) => cell.mTransselect.SetActive(isSelect);

    /// <summary>Shows the button that puts the thing on or takes it off; none on a locked one.</summary>
    public static void SetUsingTgl(this PropComps cell, bool isUsing)
    {
        var locked = cell.mTranslock.ActiveSelf;
        cell.mOBtnUp.Node.SetActive(!isUsing && !locked);
        cell.mOBtnDown.Node.SetActive(isUsing && !locked);
    }

    public static void SwitchUpgradeArrow(this PropComps cell, bool show) => cell.mTransarrow.SetActive(show);

    public static void SetRedPoint(this PropComps cell, bool isShow)
    {
        if (isShow) cell.mRedPointCompsRedPoint.Show(RedDotType.RedDot);
        else cell.mRedPointCompsRedPoint.Hide();
    }
}

public sealed partial class PropComps
{
    // Without a strategy there is nothing to show, whoever switches the nodes on.
    partial void OnBound() => mImgStrategyIcon.Enabled = mImgStrategyIconMask.Enabled = false;
}
