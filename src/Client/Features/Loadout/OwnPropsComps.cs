namespace Halvost.UI;

public sealed partial class OwnPropsComps
{
    /// <summary>Shows the thing; a touch tells what it is.</summary>
    public void Show(PropsType kind, ICollectible thing)
    {
        SpriteLoadHelper.LoadSprite(mImgIcon, thing.IconPath);
        SpriteLoadHelper.LoadRarityBg(mImgRarity, thing.Rarity);
        mBtnRarity.onClick = () => UniWindowHelper.ShowResTips(TableMgr.Tables.TbProps.Get(kind, thing.Id)!.Id, Root.WorldPosition);
    }
}
