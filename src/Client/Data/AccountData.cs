namespace Halvost.Game;

// Inside the namespace these come before the messages of the same name.
using Halvost.Game.Account;

/// <summary>
/// The player as windows ask for him. What the server keeps is read from the services at each call; the rest is made
/// anew by every login.
/// </summary>
public sealed partial class AccountData
{
    public int UId => UserService.Inst.PlayerData.BaseData.PlayerUid;
    public string NickName => UserService.Inst.PlayerData.BaseData.NickName;

    /// <summary>City, empty until it is known.</summary>
    public string Region { get; set; } = "";

    public RepeatedField<int> DoingGuides => UserService.Inst.PlayerData.GuideData.DoingGuides;
    public RepeatedField<int> DoneGuides => UserService.Inst.PlayerData.GuideData.DoneGuides;

    // ---- stages ----

    public int MainStageId => StageService.Inst.StageData.CurMainStageId;
    public int MainStageWaveIndex => StageService.Inst.StageData.CurMainStageWaveIndex;
    public bool InLoop => StageService.Inst.StageData.CurMainInLoop;
    public int MaxMainStageId => StageService.Inst.GetMaxStageId(StageType.Main, 1);
    public BigInteger MaxTraitDamage => ExternalTypeUtil.TryParse(StageService.Inst.StageData.TraitStageMaxDamage, out var damage) ? damage : 0;

    // ---- the merge board, as the player has changed it ----

    public Dictionary<EquipmentType, CombineBoard> Boards { get; } = [];

    /// <summary>Level of the piece that the leader wears, by type; 0 for none.</summary>
    public Dictionary<EquipmentType, int> Equipments { get; } = [];

    // ---- what the leader is made of ----

    public int LeaderId => RoleService.Inst.RoleData.UsingRoleId;
    public MapField<int, Buf.RoleDetail> Leaders => RoleService.Inst.RoleData.RolesDetail;
    public MapField<int, int> MasteryLevels => MasteryService.Inst.MasteryData.MasteryLevel;
    public MapField<int, int> PictorialBookLevels => PictorialBookService.Inst.Data.PictorialBookLevels;
    public MapField<int, int> ReSearchData => ReSearchService.Inst.Data.ReSearchData_;
    public int ReSearchIngId => ReSearchService.Inst.Data.ReSearchIngId;
    public int ReSearchIngStarTime => ReSearchService.Inst.Data.ReSearchIngStarTime;
    public int ReSearchVipCdTime => ReSearchService.Inst.Data.ReSearchVipCdTime;

    // ---- tasks and activities ----

    public MapField<int, int> AssignmentDaily => AssignmentDailyService.Inst.Data.ProgressMap;
    public RepeatedField<int> AssignmentDailyReceives => AssignmentDailyService.Inst.Data.ReceiveIds;
    public MapField<int, int> AssignmentMineDaily => MineService.Inst.Data.DailyProgressMap;
    public RepeatedField<int> AssignmentMineDailyReceives => MineService.Inst.Data.DailyReceiveIds;
    public RepeatedField<int> ChapterGift => DogAdvGuideService.Inst.Data.ReceiveIds;
    public Buf.TotalRechargeData TotalRechargeData => TotalRechargeServer.Inst.TotalRechargeData;

    public ActivityData ActivityData { get; } = new();
    public EquipData EquipData { get; } = new();
    public PassCardData PassCardData { get; } = new();
    public PetData PetData { get; } = new();
    public PlayerDecoData PlayerDecoData { get; } = new();
    public SecretShopData SecretShopData { get; } = new();
    public ShopData ShopData { get; } = new();
    public SkillData SkillData { get; } = new();
}
