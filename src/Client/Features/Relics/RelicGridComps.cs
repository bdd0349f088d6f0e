namespace Halvost.UI;

/// <summary>A relic, or the place of a class of them, in four uses.</summary>
public sealed partial class RelicGridComps
{
    const int LockedTip = 810011;

    /// <summary>A class of which the player has none.</summary>
    public void InitLock(CfgRelicClass type)
    {
        Draw(type, null, isLocked: true);
        mTransLock.SetActive(true);
        mBtnBg.onClick = () => ShowCommonTipsEvent.SendEventMessage(LockedTip);
    }

    /// <summary>A class, with the relic that is used.</summary>
    /// <param name="relicId">0 for none.</param>
    public void InitGrid(CfgRelicClass type, int relicId)
    {
        var relic = TableMgr.Tables.TbRelic.GetOrDefault(relicId);
        Draw(type, relic, isLocked: false);
        mTransEmpty.SetActive(relic is null);
        if (relic is not null) mTmpLevel.Value = Amounts.Level(DataMgr.Inst.GetRelicLevel(relicId));
        mBtnBg.onClick = () => UniWindowHelper.OpenWindowAsync(new UIRelicSelect.Args(type, relicId));
    }

    /// <summary>One of the relics of a class, to be chosen.</summary>
    public void InitList(int relicId, int usingRelicId, int selectId)
    {
        var relic = Draw(relicId, usingRelicId);
        SwitchSelecting(relicId == selectId);
        mLockTipsCompsLockTips.SetUnLockTips(!DataMgr.Inst.IsRelicOpen(relic), DataMgr.Inst.IsRelicFrontOpen(relic), relic.LockCfg.LockType);
        mBtnBg.onClick = () => RelicListSwitchEvent.SendEventMessage(relicId);
    }

    /// <summary>Only to be looked at.</summary>
    public void InitCollect(int relicId, int usingRelicId)
    {
        Draw(relicId, usingRelicId);
        mRedPointCompsRedPoint.Hide();
        mBtnBg.onClick = null;
    }

    public void SwitchSelecting(bool isOn) => mTransSelecting.SetActive(isOn);
    public void SwitchEquipedTips(bool isOn) => mTransEquiped.SetActive(isOn);

    CfgRelic Draw(int relicId, int usingRelicId)
    {
        var relic = TableMgr.Tables.TbRelic.Get(relicId);
        Draw(TableMgr.Tables.TbRelicClass.Get(relic.Class), relic, !DataMgr.Inst.IsRelicOwned(relicId));
        SwitchEquipedTips(relicId == usingRelicId);
        return relic;
    }

    void Draw(CfgRelicClass type, CfgRelic? relic, bool isLocked)
    {
        SpriteLoadHelper.LoadSprite(mImgBg, type.BgPath);
        SpriteLoadHelper.LoadSprite(mImgClassIcon, type.IconPath);
        if (relic is not null) SpriteLoadHelper.LoadSprite(mImgIcon, relic.IconPath);
        mImgIcon.Node.SetActive(relic is not null);
        mImgClassIcon.Node.SetActive(relic is null);
        mTmpLevel.Value = "";
        mTransLockMask.SetActive(isLocked);
        foreach (var part in (ReadOnlySpan<Node>)[mTransEmpty, mTransLock, mTransEquiped, mTransSelecting, mLockTipsCompsLockTips.Root]) part.SetActive(false);
    }
}
