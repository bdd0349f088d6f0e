namespace Halvost.Game;

/// <summary>
/// Reports what the player does: each event carries who and how far the player is, then its own properties. Who may run
/// without it asks <see cref="Current"/>. What the main battle does it hears by itself.
/// </summary>
public sealed partial class SdkEventHelp : Singleton<SdkEventHelp>
{
    // One for all: it is read before the next event begins.
    readonly OrderedMap<string, object> dataDict = new(32);
    readonly EventGroup eventGroup = new();

    public static SdkEventHelp? Current => Exists ? Inst : null;

    public override void OnCreate(object? arg)
    {
        eventGroup.AddListener<StagePassedEvent>(e =>
        {
            if (e.StageType == StageType.Main) MainStageEvent(e.StageId, true);
        });
        eventGroup.AddListener<StageFailedEvent>(e =>
        {
            if (e.StageType == StageType.Main) MainStageEvent(e.StageId, false);
        });
        eventGroup.AddListener<StageWaveClearEvent>(e =>
        {
            if (e.StageType == StageType.Main) MainStageWaveClearEvent(e.StageId, e.PassedWaveIndex);
        });
    }

    public override void OnDestroy() => eventGroup.Clear();

    /// <summary>A key that is there already takes the new value in its old place.</summary>
    void Send(string name, params ReadOnlySpan<(string Key, object Value)> own)
    {
        // Before the login there is nobody to speak of.
        if (ServicesMgr.Inst.LoginData?.AccountData is not { } login || LocalUid is not { } uid) return;
        var data = DataMgr.Inst;
        var server = UserService.Inst.PlayerData.ServerData;
        dataDict.Clear();
        dataDict["initial_login_time"] = login.InitialLoginTime;
        dataDict["login_days"] = server.ActiveDays;
        dataDict["server_id"] = server.ServerId;
        dataDict["server_days"] = server.OpenDays;
        dataDict["uid"] = uid;
        dataDict["server_time"] = TimeMgr.Inst.ServerTimeStamp;
        dataDict["main_stage"] = data.Data.MainStageId;
        dataDict["main_task"] = AssignmentService.Inst.AssignmentData.CurId;
        dataDict["mine_depth"] = data.GetMineDepth();
        dataDict["ad_total_count"] = data.Data.AdData.AllSeeAdCnt;
        dataDict["total_recharge"] = data.GetTotalIapNum();
        dataDict["summon_gear"] = data.GetEquipShopExp();
        dataDict["summon_pet"] = data.GetShopPetExp();
        dataDict["summon_skill"] = data.GetShopSkillExp();
        foreach (var (key, value) in own) dataDict[key] = value;
        SdkMgr.Inst.trackEvents(name, dataDict);
    }

    static int? LocalUid => UserService.Inst.PlayerData is { BaseData.PlayerUid: not 0 and var uid } ? uid : null;

    // ---- the main line ----

    static (string, object) Level(string chest, EquipmentType type) => ($"chest_level_{chest}", DataMgr.Inst.GetEuipmentChestLevelExp(type).Level);

    /// <summary>Called experience, but it is the level of the piece that is worn.</summary>
    static (string, object) Worn(string chest, EquipmentType type) => ($"chest_exp_{chest}", DataMgr.Inst.GetUsingEquipmentLevel(type));

    public void MainStageEvent(int stageId, bool passed) => Send(passed ? "main_stage_pass" : "main_stage_fail",
        Level("weapon", EquipmentType.Weapon), Worn("weapon", EquipmentType.Weapon), Level("shield", EquipmentType.Shield), Worn("shield", EquipmentType.Shield),
        Level("ring", EquipmentType.Ring), Worn("ring", EquipmentType.Ring), Level("necklace", EquipmentType.Necklace), Worn("necklace", EquipmentType.Necklace),
        ("main_stage", stageId), ("max_gold_level", StageService.Inst.GetMaxStageId(StageType.Coin, 0)), ("max_gem_level", StageService.Inst.GetMaxStageId(StageType.Gem, 0)));

    public void MainStageWaveClearEvent(int stageId, int waveIndex) => Send("main_stage_wave_clear", ("main_stage", stageId), ("stage_wave_index", waveIndex));
}
