namespace Halvost.UI;

public sealed partial class WindowPopupMgr
{
    /// <summary>What greets a player who has just come in: today's gift, and what is on offer.</summary>
    public void TryPushPopupWindows()
    {
        if (Daily7Service.Inst.IsShowDaily7()) PushOffer<UIDaily>();
        if (IsOpen(SystemUnLockType.PremiumMergeCard) && !DataMgr.Inst.HasHighAutoMergeAdv()) PushOffer<UIAutoMergeAdvPack>();
        var gift = TableMgr.Tables.TbFirstChargeGift.DataList.FindIndex(g => IsOpen(g.SystemType) && DataMgr.Inst.GetPropsNum(g.Id).Sign <= 0);
        if (gift >= 0) PushOffer(new UIFirstCharge.Args(gift));
        TryPopupWinddow();
    }

    static bool IsOpen(SystemUnLockType system) => !SystemUnLockMgr.Inst.CheckSystemIsLocked(system);
}
