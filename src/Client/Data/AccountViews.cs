// Some of these views bear the names of the protocol records behind them. In a namespace of their own they don't hide
// those from the services.
namespace Halvost.Game.Account;

/// <summary>
/// Holds nothing itself: each property reads the service's record when it is asked, so a value kept
/// by a caller can grow old while a new read is current. The lists come straight from the protobuf
/// records, so adding to one changes the record and not a copy.
/// </summary>
public sealed class ActivityData
{
    public RepeatedField<int> MoxiGrowUpRecData => MoxiGrowUpService.Inst.Data.ReceiveIds;
    public RepeatedField<int> Diary7RecData => Diary7Service.Inst.Data.ReceiveAssignmentIds;
    public RepeatedField<int> Diary7RecExtraData => Diary7Service.Inst.Data.ReceiveExtraRewardIds;
    public int Diary7StartTime => Diary7Service.Inst.Data.StartTime;
}

/// <summary>
/// Levels and the pieces in use sit in one record of MagicPropsService, the same one that the book
/// badge hands to BookPieces.
/// </summary>
public sealed class EquipData
{
    public MapField<int, int> WeaponsLevel => MagicPropsService.Inst.MagicPropsData.WeaponsLevel;
    public MapField<int, int> ArmorsLevel => MagicPropsService.Inst.MagicPropsData.ArmorsLevel;
    public int UsingWeaponId => MagicPropsService.Inst.MagicPropsData.UsingWeaponId;
    public int UsingArmorId => MagicPropsService.Inst.MagicPropsData.UsingArmorId;
}

/// <summary>
/// Claims are kept by level number, and CheckPassCardBadge compares both lists with the levels up
/// to Lv.
/// </summary>
public sealed class PassCardData
{
    /// <summary>Levels whose free reward was taken.</summary>
    public RepeatedField<int> NoneReward => PassCardService.Inst.Data.NoneRewardIds;
    /// <summary>Levels whose paid reward was taken.</summary>
    public RepeatedField<int> IapReward => PassCardService.Inst.Data.IapRewardIds;
    public MapField<int, Buf.QuestStatus> Quest => PassCardService.Inst.Data.Quest;
    public int EndTime => PassCardService.Inst.Data.EndTime;
    public int LvChestNum => PassCardService.Inst.Data.LvChestNum;
    public int LvChestConsumeNum => PassCardService.Inst.Data.LvChestConsumeNum;
    /// <summary>
    /// Not stored in the pass record: it is worked out from how many of the experience item the
    /// player holds. A change of that count moves the level with no write to the pass itself.
    /// </summary>
    public int Lv => Halvost.Rules.PassLevels.Level(DataMgr.Inst.GetPropsNum(Cfg.TableMgr.Tables.TbCommon.Data.PassCardExpId));
}

public sealed class PetData
{
    public int UnlockedPetSiteCount => PetService.Inst.PetData.PetSiteCount;
    public MapField<int, int> PetsLevel => PetService.Inst.PetData.PetsLevel;
    /// <summary>By slot, 0 for an empty one.</summary>
    public RepeatedField<int> UsingPetIds => PetService.Inst.PetData.UsingPetIds;
}

public sealed class SkillData
{
    public int UnlockedSkillSiteCount => SkillService.Inst.SkillData.SkillSiteCount;
    public MapField<int, int> SkillsLevel => SkillService.Inst.SkillData.SkillsLevel;
    /// <summary>By slot, 0 for an empty one.</summary>
    public RepeatedField<int> UsingSkillIds => SkillService.Inst.SkillData.UsingSkillIds;
}

public sealed class PlayerDecoData
{
    /// <summary>
    /// A property and not a field, so that each read goes through UserService again. A field would
    /// hold on to the record it first saw.
    /// </summary>
    static Buf.PlayerBaseData Card => UserService.Inst.PlayerData.BaseData;

    public int UsingHeadId => Card.HeadId;
    public int UsingHeadBoxId => Card.HeadBoxId;
    public int UsingPlayerTitleId => Card.TitleId;
}

public sealed class SecretShopData
{
    /// <summary>
    /// The prefix Buf is needed: inside this namespace the bare name means the view itself, not the
    /// protocol record.
    /// </summary>
    static Buf.SecretShopData Data => SecretShopService.Inst.Data;

    public int IapTotal6Cnt => Data.IapTotal6Cnt;
    public int IapTotalRecordTime => Data.IapTotalRecordTime;
    public RepeatedField<int> IapTotalRewards => Data.IapTotalRewards;
    public RepeatedField<int> IapSecretShopDayGifts => Data.IapSecretShopDayGifts;
    public int VipCardRecTime => Data.VipCardRecTime;
    public int MonthCardRecTime => Data.MonthCardRecTime;
    public int WeekCardRecTime => Data.WeekCardRecTime;
}

/// <summary>Each map goes by the shop item's id.</summary>
public sealed class ShopData
{
    /// <summary>
    /// Read anew for each property, and named with Buf because the view hides the record's bare
    /// name here.
    /// </summary>
    static Buf.ShopData Data => ShopService.Inst.Data;

    public MapField<int, int> ShopDays => Data.ShopDays;
    public MapField<int, int> ShopWeeks => Data.ShopWeeks;
    public MapField<int, int> ShopMonths => Data.ShopMonths;
    public MapField<int, int> Shops => Data.Shops;
    public MapField<int, int> ShopTimes => Data.ShopTimes;
    public MapField<int, int> PurchaseHistory => Data.PurchaseHistory;
    public MapField<int, int> ShopIaps => Data.ShopIaps;
}
