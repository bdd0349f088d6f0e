namespace Halvost.Game;

public sealed partial class DataMgr
{
    const int MineLesson = 900;

    /// <summary>Pickaxes don't recover beyond that.</summary>
    public int GetMineMaxPickax() => (int)GetFinalStatsValue(StatsType.PickaxeMax);

    /// <summary>Seconds until a pickaxe has recovered.</summary>
    public int GetMinePickaxRecoverTime() => MineBonus.PickaxeTime(TableMgr.Tables.TbCommon.Data.MinePickaxRecTime, GetFinalStatsValue(StatsType.PickaxeBonus));

    public int GetMineAdditionOreCube(int oreCube) => MineBonus.Ore(oreCube, GetFinalStatsValue(StatsType.OreCubeBonus));

    /// <summary>Rows that lie above the board.</summary>
    public int GetMineDepth() => Math.Max(0, MineService.Inst.Data.Row - 1);

    /// <summary>Fetches the pickaxes that have come back. Seconds until the next one; 0 while none is missing, or nobody knows.</summary>
    public async Task<int> CheckMineRecoveryCountDownTime()
    {
        if (GetPropsNum(PropsType.Pickaxe) > GetMineMaxPickax()) return 0;
        var result = await MineService.Inst.RequestTileMapRestorePickaxe();
        var start = MineService.Inst.Data.RecoveryTime;
        return result.Ok && start > 0 ? (int)Math.Clamp(start + GetMinePickaxRecoverTime() - TimeHelper.GetTimeStamp(), 0, GetMinePickaxRecoverTime()) : 0;
    }

    /// <summary>The mine has been shown to the player, or will never be because he knows it from before there was a lesson.</summary>
    public bool IsMineKnown() => Data.DoneGuides.Contains(MineLesson) ||
        TableMgr.Tables.TbAssignment.DataList.Find(task => task.TaskActionType == TaskActionType.MineTile) is { } first && AssignmentService.Inst.AssignmentData.CurId > first.Id;

    /// <summary>The free row that gives a tool after a video.</summary>
    public CfgShopItem? MineToolOffer(PropsType tool) => TableMgr.Tables.TbShopItem.OfPage(ShopItemPage.Unlock)
        .FirstOrDefault(item => item is { BuyType: ShopBuyType.Free, ShopItems: [{ CfgProps: var goods }] } && goods.Type == tool);

    public void InitMine() => Hear<RankingInfosUpdateEvent>(OnRankingInfos);

    void OnRankingInfos(RankingInfosUpdateEvent e)
    {
        if (e.IsInit) RankingScoreHandleEvent.Final(RankActivity.ProgressMineDepth, (ulong)GetMineDepth());
    }
}
