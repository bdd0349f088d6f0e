namespace Halvost.UI;

public sealed partial class RewardPropComps
{
    int shown;

    public void SetProp(int propsId, BigInteger num, bool isReset = true) => SetProp(TableMgr.Tables.TbProps.Get(propsId), num, isReset);

    public void SetProp(CfgProps cfgProp, BigInteger num, bool isReset = true)
    {
        shown = cfgProp.Id;
        // Unless its window knows better, a tap tells what it is.
        mBtnInfo.onClick ??= () => UniWindowHelper.ShowResTips(shown, Root.WorldPosition);
        mTmpNum.Value = Amounts.InCell(cfgProp.Type, num);
        SpriteLoadHelper.LoadRarityBg(mImgRarity, cfgProp.Rarity);
        SpriteLoadHelper.LoadOverrideSprite(mImgicon, cfgProp.Icon);
        foreach (var effect in mTransRarityEffect) effect.SetActive(effect.Name == ((int)cfgProp.Rarity).ToString(CultureInfo.InvariantCulture));
        if (isReset) ResetPoint();
    }

    public void ResetPoint()
    {
        mRedPointCompsRedPoint.Root.SetActive(false);
        mTranslock.SetActive(false);
        mTransRec.SetActive(false);
        mTranslightSp.SetActive(false);
    }

    /// <summary>Either it can be claimed now, or it has been.</summary>
    public void SetRec(bool isAllow) => SetRec(isAllow, !isAllow);

    public void SetRec(bool isAllow, bool isRec)
    {
        mTranslightSp.SetActive(isAllow);
        mRedPointCompsRedPoint.Root.SetActive(isAllow);
        mTransRec.SetActive(isRec);
    }

    /// <summary>Replaces what the cell's button did.</summary>
    public void SetClick(Action? action) => mBtnInfo.onClick = action;
}
