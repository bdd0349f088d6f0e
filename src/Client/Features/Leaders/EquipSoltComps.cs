namespace Halvost.UI;

public sealed partial class EquipSoltComps
{

    public void Lock(bool isLocked)
    {
        mTranslock.SetActive(isLocked);
        mImgtypeicon.Node.SetActive(!isLocked && !mTransunlock.ActiveSelf);
    }

    /// <param name="icon">None: nothing is worn there.</param>
    public void Fill(string? icon, RarityType rarity = RarityType.Common, int level = 0)
    {
        mTransunlock.SetActive(icon is not null);
        mImgtypeicon.Node.SetActive(icon is null && !mTranslock.ActiveSelf);
        if (icon is null) return;
        SpriteLoadHelper.LoadSprite(mImgequipicon, icon);
        SpriteLoadHelper.LoadRarityBg(mImgRarity, rarity);
        mTmpLevel.Value = Amounts.Level(level);
    }
}
