using System.Numerics;
using Cfg;
using Halvost.Rules;

namespace Halvost.UI;

public sealed partial class ItemPropNumComps
{
    /// <param name="showTips">A tap tells what the item is.</param>
    public void Init(int id, BigInteger num, bool showTips)
    {
        var row = TableMgr.Tables.TbProps.Get(id);
        SpriteLoadHelper.LoadRarityBg(mImgquaily, row.Rarity);
        SpriteLoadHelper.LoadOverrideSprite(mImgIcon, row.Icon);
        mTmpNum.Value = BigIntegerFormatter.AAFormat(num);
        foreach (var effect in mTransRarityEffect) effect.SetActive(row.Rarity >= RarityType.Legendary);
        // Things that share a picture with others tell their kind.
        var kind = row.Type switch
        {
            PropsType.Weapon or PropsType.Armor or PropsType.Gear => "icon/gear",
            PropsType.Skill => "icon/skills",
            PropsType.Pet => "icon/pets",
            _ => null,
        };
        mImgsmallEquipIcon.Node.SetActive(kind is not null);
        if (kind is not null) SpriteLoadHelper.LoadSprite(mImgsmallEquipIcon, kind);
        mOBtnroot.Gives = showTips;
        if (showTips) mOBtnroot.onClick = () => UniWindowHelper.ShowResTips(id, mTransroot.WorldPosition);
    }
}
