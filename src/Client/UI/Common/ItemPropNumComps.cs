namespace Halvost.UI;

public sealed partial class ItemPropNumComps
{
    /// <param name="showTips">A tap tells what the item is.</param>
    public void Init(int id, BigInteger num, bool showTips)
    {
        var row = TableMgr.Tables.TbProps.Get(id);
        SpriteLoadHelper.LoadRarityBg(mImgquaily, row.Rarity);
        SpriteLoadHelper.LoadOverrideSprite(mImgIcon, row.Icon);
        mTmpNum.Value = Amounts.InCell(row.Type, num);
        foreach (var effect in mTransRarityEffect) effect.SetActive(row.Rarity >= RarityType.Legendary);
        mImgsmallEquipIcon.ShowKind(row.Type);
        mOBtnroot.Gives = showTips;
        if (showTips) mOBtnroot.onClick = () => UniWindowHelper.ShowResTips(id, mTransroot.WorldPosition);
    }
}
