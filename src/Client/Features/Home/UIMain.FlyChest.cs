namespace Halvost.UI;

// The chest with wings that crosses the battle now and then.
public sealed partial class UIMain
{
    ItemFlyChestComps Chest => Comps.mItemFlyChestCompsItemFlyChest;

    void ListenToChest()
    {
        Listen<StageStartEvent>(e =>
        {
            if (e.StageType == StageType.Main) RefFlyChest();
            else Chest.StopMove();
        });
        Listen<ChallengeBossEvent>(_ => Chest.StopMove());
        Chest.mOBtnChest.onClick = () =>
        {
            Chest.StopMove();
            UniWindowHelper.OpenWindowAsync<UIFlyChest>();
        };
    }

    public void RefFlyChest() => AskForChest().Forget();

    /// <summary>Asks when the next one comes, unless it is known.</summary>
    async Task AskForChest()
    {
        if (!IsUnlocked(SystemUnLockType.FlyChest) || Chest.IsFlying || Tween.IsTweening(Chest)) return;
        if ((await FlyChestService.Inst.RequestGenChest()).Error != ErrorCode.None || !IsOpen || Chest.IsFlying || Tween.IsTweening(Chest)) return;
        DataMgr.Inst.GetAd(AdType.FlyChest, out _, out _, out _, out var putOff);
        var wait = Math.Max(putOff, FlyChestService.Inst.Data.ReceiveTime - TimeHelper.GetTimeStamp());
        if (wait < 1) FlyChestTrig();
        else TimeHelper.CountTo(TimeHelper.GetTimeStamp() + wait).SetId(Chest).OnComplete(FlyChestTrig);
    }

    void FlyChestTrig()
    {
        // Under another window nobody would see it; the next stage asks again.
        if (!UniWindowHelper.CheckTopWindowName<UIMainTab>() || BattleMgr.Inst.Data.CurStageType != StageType.Main) return;
        var chest = TableMgr.Tables.TbActivityChest.Flying;
        Chest.InitData(TableMgr.Tables.TbProps.Get(chest.DropList[0].DropsId));
        Chest.Move(left: () => DataMgr.Inst.PutOffAd(TableMgr.Tables.TbAdConfig.Get(chest.DropAdList[0])));
    }
}
