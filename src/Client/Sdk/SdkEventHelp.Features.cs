namespace Halvost.Game;

// What the features report. "receive_type" is 1 after a video, 2 for free, 3 when a purchase has done away with videos.
public sealed partial class SdkEventHelp
{
    public void MineConsume(int num, int excelId, string enumValues) => Send("mine_consume", ("num", num), ("excel_id", excelId), ("enum_value", enumValues));
    public void MineGet(int num, int excelId, string enumValues) => Send("mine_get", ("num", num), ("excel_id", excelId), ("enum_value", enumValues));

    public void Shop(int excelId, string enumValues, bool isCash)
    {
        Send("shop", ("excel_id", excelId), ("enum_value", enumValues), ("is_cash", isCash ? 1 : 0));
        if (TableMgr.Tables.TbShopItem.GetOrDefault(excelId) is { BuyType: ShopBuyType.Iap, Price: > 0 } item)
            SdkMgr.Inst.trackUserAdd(new() { [isCash ? "cash" : "rmb"] = item.Price });
    }

    public void ShopOrderRecord(string str, int excelId, string enumValues) => Send("google_order", ("msg", str), ("excel_id", excelId), ("enum_value", enumValues));
    public void ShopSummon(int num, string enumValues, int recType) => Send("shop_summon", ("num", num), ("receive_type", recType), ("enum_value", enumValues));
    public void Offline(int recType, string gold) => Send("offline", ("receive_type", recType), ("gold", gold));
    public void Turntable(int recType) => Send("turntable", ("receive_type", recType));
    public void Mail(int excelId, int recType) => Send("mail", ("excel_id", excelId), ("receive_type", recType));
    public void TaskDay(int excelId, int recType) => Send("task_day", ("excel_id", excelId), ("receive_type", recType));
    public void PictorialBook(int excelId, int lv) => Send("pictorial_book", ("excel_id", excelId), ("lv", lv));
    public void Research(int excelId, int level) => Send("research", ("excel_id", excelId), ("lv", level));
    public void ResearchComplete(int excelId, int level, int recType) => Send("research_complete", ("excel_id", excelId), ("lv", level), ("receive_type", recType));
    public void BattleBlessing(string enumValues, int recType) => Send("battle_blessing", ("enum_value", enumValues), ("receive_type", recType));
    public void AdReward(int excelId, string enumValues, int recType) => Send("adreward", ("excel_id", excelId), ("enum_value", enumValues), ("receive_type", recType));

    /// <param name="guideStepId">0 for the guide's own start.</param>
    public void GuideStart(int guideId, int guideStepId) => Send("guide_start", ("guide_id", guideId), ("guide_step_id", guideStepId));

    /// <param name="guideStepId">0 for the guide's own end, -1 when it ran out of time.</param>
    public void GuideOver(int guideId, int guideStepId) => Send("guide_over", ("guide_id", guideId), ("guide_step_id", guideStepId));

    public void DungeonStagePass(int dungeonType, int id) => Send("dungeon_pass", ("dungeon_type", dungeonType), ("dungeon_id", id));
    public void Daily7(int num) => Send("daily7", ("num", num));
    public void AssignmentBoomReceiveReward(int excelId) => Send("assignment_boom", ("excel_id", excelId));
    public void MainTaskReceive() => Send("main_task_receive");
    public void AWangReceiveReward(int excelId) => Send("activity_awang", ("excel_id", excelId));
    public void SuperGoReceiveReward(int excelId) => Send("activity_superdogdiary", ("excel_id", excelId));
    public void SuperGoExtraReceiveReward(int excelId) => Send("activity_superdogdiaryextra", ("excel_id", excelId));

    /// <summary>No video was ready when one was offered.</summary>
    public void ad_statue() => Send("ad_statue", ("msg", "noad"));
    public void ad_statue_success() => Send("ad_statue", ("msg", "success"));

    public void passcard_quest_receive(int lv, int excelId) => Send("passcard_quest_receive", ("lv", lv), ("excel_id", excelId));
    public void passcard_reward_receive(int lv, int excelId) => Send("passcard_reward_receive", ("lv", lv), ("excel_id", excelId));
    public void passcard_reward_iap_receive(int lv, int excelId) => Send("passcard_reward_iap_receive", ("lv", lv), ("excel_id", excelId));
    public void trait_entry() => Send("trait_entry");
    public void game_market_time(int totalSecond) => Send("game_market_time", ("ptime", totalSecond));
    public void reset_day() => SdkMgr.Inst.trackUserAdd(new() { ["reset_day"] = 1 });
}
