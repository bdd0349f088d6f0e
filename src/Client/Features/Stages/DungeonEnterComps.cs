namespace Halvost.UI;

/// <summary>The card of a dungeon.</summary>
public sealed partial class DungeonEnterComps
{
    public void Init(CfgDungeonEnter row, Action enter)
    {
        var isOpen = DataMgr.Inst.IsDungeonOpen(row.Type, out var tip);
        mBtnLock.Node.SetActive(!isOpen);
        mTmpLockTitle.Value = L10nHelper.Text(row.Name);
        mTmpLock.Value = tip;
        SpriteLoadHelper.LoadSprite(mImgCard, row.CardPath);
        SpriteLoadHelper.LoadSprite(mImgBg, row.CoverPath);
        SpriteLoadHelper.LoadSprite(mImgKey, TableMgr.Tables.TbProps.Get(row.KeyPropsId).Icon);
        mBtnKey.Tells(row.KeyPropsId);
        mTmpTitle.Value = mTmpLockTitle.Value;
        mTmpKey.Value = EntryText(row);
        mBtnEnter.onClick = enter;
    }

    /// <summary>Visits left, of those that a day gives.</summary>
    /// <param name="bonus">Colour of what a card adds.</param>
    internal static string EntryText(CfgDungeonEnter row, string bonus = "yellow")
    {
        var hasCard = DataMgr.Inst.IsBuyMonthCard();
        return $"{DataMgr.Inst.GetDungeonEntries(row.Type)}/{DungeonVisit.FreeEntries(row.Type, hasCard)}{(hasCard ? $"<color={bonus}>(+1)</color>" : "")}";
    }
}
