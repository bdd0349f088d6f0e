namespace Cfg.Global;

/// <summary>Settings of the whole game. Times are seconds where nothing else is said.</summary>
[Table(KeyFields = 0)]
public sealed partial record CfgCommon : TableRecordBase
{
    // Server and login
    public string NoticeUrl { get; init; } = "";
    public string DevAddress { get; init; } = "";
    public int DevPort { get; init; }
    public string OfficialAddress { get; init; } = "";
    public int OfficialPort { get; init; }
    public int OfficialPlayerLimit { get; init; }
    public int OfficialPurPlayerLimit { get; init; }
    public int ServiceNumLimit { get; init; }
    public string DevelopAddress { get; init; } = "";
    public int DevelopPort { get; init; }
    public string ReleaseAddress { get; init; } = "";
    public int ReleasePort { get; init; }

    // Feature switches and slot unlocks
    public bool OpenShowEnable { get; init; }
    public bool GuideEnable { get; init; }
    public bool WeaponSkillEnable { get; init; }
    [IdOf(typeof(CfgMainStage))] public List<int> SkillSiteUnlockStageIds { get; init; } = [];
    [IdOf(typeof(CfgMainStage))] public List<int> PetSiteUnlockStageIds { get; init; } = [];
    /// <summary>Red, green and blue up to 1.</summary>
    public Dictionary<RarityType, Vector3> RariyColors { get; init; } = new();

    // Merge board
    /// <summary>For every piece.</summary>
    public int EquipmentChestExp { get; init; }
    public float CombineTime { get; init; }
    public int CombineCount { get; init; }
    public int AutoMergeTime { get; init; }
    /// <summary>0 opens nothing by itself.</summary>
    public float AutoOpenGap { get; init; }
    /// <summary>0 merges nothing by itself.</summary>
    public float AutoCombineGap { get; init; }
    public int CombineCountAdv { get; init; }
    public float AutoOpenGapAdv { get; init; }
    public float AutoCombineGapAdv { get; init; }
    public int CrystalExp { get; init; }

    // Leader
    /// <summary>For each star; the first levels need none.</summary>
    public int LeaderMaxLevel { get; init; }
    public int LeaderMaxBreak { get; init; }
    [IdOf(typeof(CfgProps))] public int LeaderUpgradeCostId { get; init; }
    public GradeValue LeaderUpgrade { get; init; } = new();
    [IdOf(typeof(CfgProps))] public int LeaderBreakCostId { get; init; }
    public GradeValue LeaderBreak { get; init; } = new();
    public int LeaderSkillUnlockLevel { get; init; }
    public List<int> LeaderEffectUnlockLevels { get; init; } = [];

    // Battle presentation
    public Interval DialogGap { get; init; } = new();
    [Text] public List<int> LeaderDialogs { get; init; } = [];
    [Text] public List<int> PetDialogs { get; init; } = [];
    [Text] public List<int> OtherSideDialogs { get; init; } = [];
    public float SpeedUpRatio2 { get; init; }
    /// <summary>For the dragon fight.</summary>
    public float SpeedUpRatio3 { get; init; }
    public float CameraSpeed { get; init; }
    /// <summary>In hundredths of a scene unit from the middle.</summary>
    public Vector2 LeaderPos { get; init; }
    public int CutSceneSpeed { get; init; }
    public int RecordSceneWidth { get; init; }
    public int SceneWidth { get; init; }
    public int RoadLimitHeight { get; init; }
    public Interval StageEnemyGapX { get; init; } = new();
    public Interval StageEnemyWaveGapX { get; init; } = new();
    public List<Vector2> PetDeltaPos { get; init; } = [];
    public Vector2 ShortHpSize { get; init; }
    public Vector2 LongHpSize { get; init; }
    public int BossLimitTime { get; init; }
    public int FailedTipsGap { get; init; }

    // Sound and leader looks
    public float LowBgmVolume { get; init; }
    public float LowBattleNormalVolume { get; init; }
    public float LowBattleStressVolume { get; init; }
    [Asset] public List<string> LeaderEquipmentsPaths { get; init; } = [];

    // Dungeons, mine and offline income
    public Interval MainStageRange { get; init; } = new();
    public int DungeonLimitTime { get; init; }
    public Dictionary<StageType, int> DungeonFreeNum { get; init; } = new();
    public Dictionary<StageType, int> DungeonMaxLevel { get; init; } = new();
    public List<MineDepth> MineTypes { get; init; } = [];
    public int MineDrillAdReward { get; init; }
    public int MinePickaxAdReward { get; init; }
    public int MineBmobAdReward { get; init; }
    public int MinePickaxRecTime { get; init; }
    public int OfflineRewardTime { get; init; }

    // Shop summon, book, turntable and research
    public Dictionary<string, int> ShopItemValidity { get; init; } = new();
    public Dictionary<PropsType, ShopGetStyle> ShopGetStyles { get; init; } = new();
    public ConsumeValue ShopGetGemBtn1 { get; init; } = new();
    public ConsumeValue ShopGetGemBtn2 { get; init; } = new();
    public ConsumeValue ShopGetGemBtn3 { get; init; } = new();
    public Dictionary<int, Item> ShopSummonGemCost { get; init; } = new();
    public Dictionary<PropsType, int> ShopSummonTickCost { get; init; } = new();
    public int PropMaxLevel { get; init; }
    public List<Drops> TurnTable { get; init; } = [];
    public int TurnTableDailyGemCount { get; init; }
    public int ReSearchSpeedGem { get; init; }
    /// <summary>Seconds that an ad saves.</summary>
    public int ReSearchSpeedAd { get; init; }

    // Daily rewards, gifts and small costs
    public int DailyTime { get; init; }
    public int WeeklyTime { get; init; }
    public List<Drops> Daily7 { get; init; } = [];
    public List<ShopGift> ShopGifts { get; init; } = [];
    public int ChestCoolDown { get; init; }
    public int ChestMaxLimit { get; init; }
    public int MasteryResetCost { get; init; }
    public GradeValue ContinuBossCost { get; init; } = new();
    public int ContinuBossCostMaxLevel { get; init; }
    public int ContinuDungeonAddTime { get; init; }
    public int FlyChestBuffCdRatio { get; init; }
    public float FlyChestMoveTime { get; init; }
    public int FlyChestMoveCount { get; init; }
    public float MarketFlyChestMoveTime { get; init; }
    public int MarketFlyChestMoveCount { get; init; }
    public int PowerIdleTime { get; init; }
    public Drops FirstBuyReward { get; init; } = new();

    // Pass card
    public int PassCardQuestDayTime { get; init; }
    public int PassCardQuestWeekTime { get; init; }
    public int PassCardDays { get; init; }
    public int PassCardMaxLvChestNum { get; init; }
    /// <summary>The rows above it are for the repeating chest.</summary>
    public int PassCardMaxLv { get; init; }
    [IdOf(typeof(CfgProps))] public List<int> PassCardPropsId { get; init; } = [];
    [IdOf(typeof(CfgProps))] public int PassCardExpId { get; init; }
    [IdOf(typeof(CfgShopItem))] public List<int> PassCardShopItemId { get; init; } = [];

    // Traits
    /// <summary>By the number of locked entries.</summary>
    public Dictionary<PropsType, List<int>> TraitConsume { get; init; } = new();
    public List<int> TraitEntryUnlock { get; init; } = [];
    public int TraitAdReward { get; init; }
    /// <summary>In milliseconds.</summary>
    public int TraitLuckyInterval { get; init; }
    [IdOf(typeof(CfgProps))] public Dictionary<PropsType, int> TraitFlowerPropId { get; init; } = new();
    [IdOf(typeof(CfgProps))] public Dictionary<PropsType, int> TraitFlowerExpPropId { get; init; } = new();
    /// <summary>The name of the tab, and the words behind it.</summary>
    [Text] public Dictionary<PropsType, List<int>> TraitTitle { get; init; } = new();
    public Dictionary<PropsType, List<Quality>> TraitEntryAutoPause { get; init; } = new();
    [Text] public Dictionary<PropsType, int> TraitEntryAutoPauseTip { get; init; } = new();
    public int ChangeNameGem { get; init; }

    // Ranking activities
    public List<RankActivity> ProgressRankTypes { get; init; } = [];
    public int OnceRankActivityOpen { get; init; }
    public int LoopRankActivityOpen { get; init; }
    public List<List<RankActivity>> OnceRankActivityList { get; init; } = [];
    public List<List<RankActivity>> LoopRankActivityList { get; init; } = [];
    public List<RankActivity> DailyRankActivityList { get; init; } = [];
    public List<RankActivity> LeagueRankActivityList { get; init; } = [];
    public RankActivity FarmRank { get; init; }

    // Ads, cards, secret shop and research
    public Item AdBuffProp { get; init; } = new();
    public Item AdOfflineProp { get; init; } = new();
    public Item AdTurntableProp { get; init; } = new();
    [IdOf(typeof(CfgShopItem))] public int VipCardShopItemId { get; init; }
    [IdOf(typeof(CfgShopItem))] public int MonthCardShopItemId { get; init; }
    [IdOf(typeof(CfgShopItem))] public int WeekCardShopItemId { get; init; }
    public int IapCondition { get; init; }
    public int SecretShopItemIdDaily60Duration { get; init; }
    [IdOf(typeof(CfgShopItem))] public int SecretShopItemIdDaily60 { get; init; }
    [IdOf(typeof(CfgShopItem))] public int SecretShopItemIdDaily1 { get; init; }
    [IdOf(typeof(CfgShopItem))] public int SecretShopItemIdDaily3 { get; init; }
    [IdOf(typeof(CfgShopItem))] public int SecretShopItemIdDaily6 { get; init; }
    public List<Item> VipCardDayProp { get; init; } = [];
    public List<Item> MonthDayProp { get; init; } = [];
    public List<Item> WeekCardDayProp { get; init; } = [];
    public int ActivityDiaryDay { get; init; }
    public int ResearchTicketSecond { get; init; }
    public int ResearchVipSpeedSecond { get; init; }
    public int ResearchVipSpeedCd { get; init; }
    public int MineAutoCostPickaxe { get; init; }
    public int MineAutoCostDrill { get; init; }
    public int MineAutoCostBomb { get; init; }
    public float MineAutoSpeedSecond { get; init; }

    // Blessings (battle buffs from ads)
    [IdOf(typeof(CfgShopItem))] public List<int> AdBuffShopIds { get; init; } = [];
    /// <summary>In percent, as AdBuffCostGemSub.</summary>
    public List<int> AdBuffTimeAddition { get; init; } = [];
    public List<int> AdBuffCostGemSub { get; init; } = [];
    public int AdBuffHighAddLv { get; init; }
    public List<int> AdBuffHighAddition { get; init; } = [];
    public Dictionary<AdType, StatsAdd> AdBuffStats { get; init; } = new();

    // Farm
    public int InitialFlowerPot { get; init; }
    public int MaxFlowerPot { get; init; }
    public int InitialThiefNum { get; init; }
    public int MaxThiefNum { get; init; }
    public int ThiefStealTime { get; init; }
    /// <summary>In ten-thousandths of the harvest.</summary>
    public int StealReward { get; init; }
    public int StealLimitPerPlant { get; init; }
    public int SeedMergeNum { get; init; }
    public int FreeWaterLimit { get; init; }
    public Item WaterCost { get; init; } = new();
    public int WaterTimeCoolDown { get; init; }
    public int WaterLimitTime { get; init; }
    public int FertilizerTimeCoolDown { get; init; }
    public int FreeVisitLimit { get; init; }
    public Item VistiCost { get; init; } = new();
    public int FollowLimit { get; init; }
    public int RecordTimeLimit { get; init; }
    public int DeportationTime { get; init; }
    public int FarmVipSeedThiefRate { get; init; }
    public int FarmVipGuard { get; init; }
    public int FarmRankSettlementTime { get; init; }
    /// <summary>In ten-thousandths.</summary>
    public Dictionary<StatsType, int> FarmStatsMultiply { get; init; } = new();
    public List<Item> RankPowerDailyReward { get; init; } = [];

    // Chat and arena
    public int ChatSendCd { get; init; }
    public int ChatTextLength { get; init; }
    public int ChatSaveTime { get; init; }
    public int ChatBanRepeatCnt { get; init; }
    public int ArenaRandNum { get; init; }
    public Item ArenaRandInitProp { get; init; } = new();
    public Item ArenaRandMaxProp { get; init; } = new();
    public Item ArenaRandRefCostProp { get; init; } = new();
    public int ArenaInitScore { get; init; }
    public int ArenaSettlementTime { get; init; }
    public int ArenaBattleRankTopNum { get; init; }
    public int ArenaBattleTime { get; init; }
    /// <summary>In ten-thousandths.</summary>
    public Dictionary<StatsType, int> ArenaStatsMultiply { get; init; } = new();
    public int ArenaRankPkDayFreeNum { get; init; }
    [IdOf(typeof(CfgShopItem))] public List<int> ArenaGiftIds { get; init; } = [];
    /// <summary>In percent, as ArenaGiftCoinAddition.</summary>
    [IdOf(typeof(CfgShopItem))] public Dictionary<int, int> ArenaGiftScoreAddition { get; init; } = new();
    [IdOf(typeof(CfgShopItem))] public Dictionary<int, int> ArenaGiftCoinAddition { get; init; } = new();
    [IdOf(typeof(CfgShopItem))] public Dictionary<int, Item> ArenaGiftDayRec { get; init; } = new();

    // Guild
    public int GuildMaxFuHuiZhangNum { get; init; }
    public int GuildMaxPlayerNum { get; init; }
    public int GuildNameMaxNum { get; init; }
    public Item GuildCreateProp { get; init; } = new();
    public int GuildFreeBuildNum { get; init; }
    public int GuildFreeBuildReward { get; init; }
    public Item GuildFreeBuildRewardProp { get; init; } = new();
    public int GuildGemBuildNum { get; init; }
    public int GuildGemBuildReward { get; init; }
    public Item GuildGemBuildRewardProp { get; init; } = new();
    public Item GuildGemBuildCost { get; init; } = new();
    /// <summary>More for every build, and the highest price.</summary>
    public List<int> GuildGemBuildCostIncre { get; init; } = [];
    public Item GuildReNameCost { get; init; } = new();
    public int GuildVipFreeBuildNum { get; init; }
    public int GuildVipGemBuildNum { get; init; }
    public int GuildVipDisCount { get; init; }
    public List<StatsAdd> GuildVipBuffStats { get; init; } = [];
}
