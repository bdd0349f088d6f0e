namespace Halvost.UI;

public sealed partial class MarketProductComps
{
    public void Init(MarketGoods goods, Action onBuy)
    {
        var item = TableMgr.Tables.TbProps.Get(goods.Id);
        SpriteLoadHelper.LoadRarityBg(mImgRarityBg, item.Rarity);
        SpriteLoadHelper.LoadSprite(mImgIcon, item.Icon);
        mImgKind.ShowKind(item.Type);
        mTmpNum.Value = Amounts.InCell(item.Type, goods.Num);
        mTmpPrice.ShowPrice(PropsType.MarketPoint, goods.Price, DataMgr.Inst.GetPropsNum(PropsType.MarketPoint));
        mBtnPrice.onClick = onBuy;
        mBtnRarityBg.onClick = () => UniWindowHelper.ShowResTips(item.Id, mImgIcon.Node.WorldPosition);
        SwitchSoldOut(goods.IsBought);
    }

    public void SwitchSoldOut(bool isBought)
    {
        mGroupRarityBg.Alpha = isBought ? 0.5f : 1;
        mTransBought.SetActive(isBought);
        mBtnPrice.Node.SetActive(!isBought);
    }
}
