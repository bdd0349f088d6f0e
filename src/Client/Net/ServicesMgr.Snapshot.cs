using System.Globalization;
using Buf;

namespace Halvost.Game;

public sealed partial class ServicesMgr
{
    /// <summary>Creates everyone who takes a part of the snapshot. Each frame updates them in this order.</summary>
    public static void CreateServices()
    {
        SingletonRegistry.Create<AssetMgr>();
        SingletonRegistry.Create<RedDotMgr>();
        SingletonRegistry.Create<WindowPopupMgr>();
        SingletonRegistry.Create<DataMgr>();
        SingletonRegistry.Create<ServicesMgr>();
        SingletonRegistry.Create<UserService>();
        SingletonRegistry.Create<StageService>();
        SingletonRegistry.Create<SystemUnlockService>();
        SingletonRegistry.Create<AssignmentService>();
        SingletonRegistry.Create<SkillService>();
        SingletonRegistry.Create<PetService>();
        SingletonRegistry.Create<MagicPropsService>();
        SingletonRegistry.Create<EquipmentEnhanceService>();
        SingletonRegistry.Create<RoleService>();
        SingletonRegistry.Create<MasteryService>();
        SingletonRegistry.Create<MoxiGrowUpService>();
        SingletonRegistry.Create<AssignmentDailyService>();
        SingletonRegistry.Create<Daily7Service>();
        SingletonRegistry.Create<Diary7Service>();
        SingletonRegistry.Create<DogAdvGuideService>();
        SingletonRegistry.Create<EquipService>();
        SingletonRegistry.Create<MineService>();
        SingletonRegistry.Create<OfflineService>();
        SingletonRegistry.Create<PassCardService>();
        SingletonRegistry.Create<PictorialBookService>();
        SingletonRegistry.Create<ReSearchService>();
        SingletonRegistry.Create<SecretShopService>();
        SingletonRegistry.Create<TurntableService>();
        SingletonRegistry.Create<ShopService>();
        SingletonRegistry.Create<TraitService>();
        SingletonRegistry.Create<FlyChestService>();
        SingletonRegistry.Create<EmailService>();
        SingletonRegistry.Create<BattleBlessingsService>();
        SingletonRegistry.Create<TotalRechargeServer>();
        SingletonRegistry.Create<FarmService>();
        SingletonRegistry.Create<ProgressRankingService>();
        SingletonRegistry.Create<FirstChargeService>();
        SingletonRegistry.Create<ChatService>();
        SingletonRegistry.Create<ArenaServices>();
        SingletonRegistry.Create<FundServices>();
        SingletonRegistry.Create<DragonFightService>();
        SingletonRegistry.Create<GuildService>();
        SingletonRegistry.Create<AccountSecurityService>();
        SingletonRegistry.Create<SystemUnLockMgr>();
        SingletonRegistry.Create<Battle.BattleRecordMgr>();
    }

    /// <summary>
    /// Hands the player's state to everyone who keeps a part of it. Each step may read what the steps before it have
    /// taken over. It runs at every login, so also after each lost connection, and replaces everything.
    /// </summary>
    public void OnServerLoginSuccess(S2CServerLogin login)
    {
        var data = DataMgr.Inst;
        LocalDataMgr.Inst.LoadAccountData(login.PlayerData.BaseData.PlayerUid.ToString(CultureInfo.InvariantCulture));
        data.SetInitialData();
        data.InitStats();
        SystemUnlockService.Inst.Init(login);
        UserService.Inst.Init(login);
        data.InitPlayerDeco();
        TurntableService.Inst.Init(login);
        ShopService.Inst.Init(login);
        StageService.Inst.Init(login);
        AssignmentService.Inst.Init(login);
        data.InitAssignment();
        SkillService.Inst.Init(login);
        data.InitSkill();
        PetService.Inst.Init(login);
        data.InitPet();
        MagicPropsService.Inst.Init(login);
        data.InitEquip();
        EquipmentEnhanceService.Inst.Init(login);
        data.InitEquipmentEnhance();
        RoleService.Inst.RoleData = login.RoleData ?? new();
        data.InitLeader();
        MasteryService.Inst.Init(login);
        data.InitMastery();
        MoxiGrowUpService.Inst.Init(login);
        AssignmentDailyService.Inst.Init(login);
        Daily7Service.Inst.Init(login);
        Diary7Service.Inst.Init(login);
        DogAdvGuideService.Inst.Init(login);
        EquipService.Inst.Init(login);
        ReSearchService.Inst.Init(login);
        MineService.Inst.Init(login);
        OfflineService.Inst.Init(login);
        PassCardService.Inst.Init(login);
        PictorialBookService.Inst.Init(login);
        SecretShopService.Inst.Init(login);
        TraitService.Inst.Init(login);
        EmailService.Inst.Init(login);
        BattleBlessingsService.Inst.Init(login);
        ProgressRankingService.Inst.Init(login);
        FirstChargeService.Inst.Init(login);
        ChatService.Inst.Init(login);
        ArenaServices.Inst.Init(login);
        FundServices.Inst.Init(login);
        TotalRechargeServer.Inst.Init(login);
        data.InitTotalRecharge();
        GuildService.Inst.Init(login);
        AccountSecurityService.Inst.Init(login);
        DragonFightService.Inst.Init();
        FarmService.Inst.Init(login);
        data.InitRelic();
        data.InitMine();
        data.InitAd();
        data.LoginCheck();
    }
}
