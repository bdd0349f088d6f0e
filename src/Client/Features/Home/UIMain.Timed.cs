using Cfg;
using Halvost.Battle;

namespace Halvost.UI;

// What runs for a while, or comes after a while.
public sealed partial class UIMain
{
    const string AdPrompt = "UICommAdTip", SpeedLabel = "X2";

    /// <summary>Offers the higher speed, or counts down what is left of it.</summary>
    public void RefBattleAccelerate()
    {
        var (button, label) = (Comps.mBtnBattleAccelerate, Comps.mTmpBattleAccelerate);
        Tween.Kill(button);
        var isLocked = SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.BattleSpeedX2);
        Comps.mTransBattleAccelerateLock.SetActive(isLocked);
        label.Value = SpeedLabel;
        var hasRow = DataMgr.Inst.GetAd(AdType.BattleSpeedX2, out var row, out _, out _, out var left);
        var isRunning = hasRow && left > 0;
        button.Node.SetActive(isLocked || isRunning || IsFirstFree(AdType.BattleSpeedX2) || Exists(AdPrompt));
        Comps.mTransIconSpeed.SetActive(isRunning);
        if (!isRunning) return;
        BattleSpeedChangeEvent.SendEventMessage(2);
        Tween.Countdown(left, v =>
        {
            DataMgr.Inst.Data.AdData.SeeTimes[row!.Id] = (int)v;
            label.Value = TimeHelper.Seconds2ClockTime((int)v);
        }).SetId(button).OnComplete(() =>
        {
            BattleSpeedChangeEvent.SendEventMessage(1);
            RefBattleAccelerate();
        });
    }

    static bool IsFirstFree(AdType type) => DataMgr.Inst.GetAd(type, out var row, out _, out var total, out _) && total == 0 && row!.AdFirstFreeTime >= 1;

    void OnBtnBattleAccelerateClicked()
    {
        if (SystemUnLockMgr.Inst.CheckSystemIsLocked(SystemUnLockType.BattleSpeedX2, out var tip)) ShowCommonTipsEvent.SendEventMessage(tip);
        else if (Tween.IsTweening(Comps.mBtnBattleAccelerate)) return;
        else if (IsFirstFree(AdType.BattleSpeedX2))
        {
            DataMgr.Inst.AddAdCount(AdType.BattleSpeedX2, true);
            RefBattleAccelerate();
        }
        else if (Exists(AdPrompt)) UniWindowHelper.OpenWindowAsync(AdPrompt, this, TableMgr.Tables.TbAdConfig.GetByAdType(AdType.BattleSpeedX2));
    }

    /// <summary>Shows the income of idle hours once enough has come together.</summary>
    public void RefOfflineButton()
    {
        Tween.Kill(Comps.mBtnOffline);
        var wait = TableMgr.Tables.TbCommon.Data.OfflineRewardTime - DataMgr.Inst.GetOfflineTime();
        var isOpen = IsUnlocked(SystemUnLockType.OfflineReward) && Exists("UIOffline");
        Comps.mBtnOffline.Node.SetActive(isOpen && wait <= 0);
        if (!isOpen) return;
        if (wait <= 0) Comps.mRedPointCompsOfflineRedPoint.Show(RedDotType.RedDot);
        else Tween.DelayedCall(wait, RefOfflineButton).SetUpdate(true).SetId(Comps.mBtnOffline);
    }

    public void RefFlyChest() { }
}
