using System.Runtime.CompilerServices;

namespace Halvost.Content.Tables;

/// <summary>
/// What opens when: by the last main stage that must be passed. First what makes the fight, then one or two at a time. Who plays on
/// without a pause passes stage 20 after 7 minutes, 30 after 10, 40 after 20, 45 after 35 and 50 after 100.
/// </summary>
sealed class Systems : ITableSource
{
    public int Order => -1;

    public void AddTo(TableRows rows) => rows.Add(
        Opens(SystemUnLockType.EquipmentShield, 0),
        Opens(SystemUnLockType.Mail, 0),
        Opens(SystemUnLockType.MailCondition1, 0),
        Opens(SystemUnLockType.ContinueBoss, 0),
        Opens(SystemUnLockType.HeadSubSystem, 0),
        Opens(SystemUnLockType.Activities, 0),
        Opens(SystemUnLockType.RandAd, 0),
        Opens(SystemUnLockType.Recommendation, 0),
        Opens(SystemUnLockType.SystemFold, 0),
        Opens(SystemUnLockType.GatePass, 0),
        Opens(SystemUnLockType.DailyIssue, 0),
        Opens(SystemUnLockType.Shop, 3),
        Opens(SystemUnLockType.SkillSummon, 3),
        Opens(SystemUnLockType.Skill, 3),
        Opens(SystemUnLockType.EquipmentEnhance, 6),
        Opens(SystemUnLockType.OfflineReward, 8),
        Opens(SystemUnLockType.Pet, 10),
        Opens(SystemUnLockType.PetSummon, 10),
        Opens(SystemUnLockType.EquipmentNecklace, 12),
        Opens(SystemUnLockType.AutoMerge, 12),
        Opens(SystemUnLockType.BattleSpeedX2, 14),
        Opens(SystemUnLockType.Weapon, 16),
        Opens(SystemUnLockType.Armor, 16),
        Opens(SystemUnLockType.GearSummon, 16),
        Opens(SystemUnLockType.Stage, 18),
        Opens(SystemUnLockType.GemStage, 18),
        Opens(SystemUnLockType.EquipmentRing, 20),
        Opens(SystemUnLockType.CoinStage, 20),
        Opens(SystemUnLockType.Daily7, 21),
        Opens(SystemUnLockType.BattleBlessings, 22),
        Opens(SystemUnLockType.DailyQuest, 24),
        Opens(SystemUnLockType.CatBomb, 25),
        Opens(SystemUnLockType.Decoration, 28),
        Opens(SystemUnLockType.FlyChest, 30),
        Opens(SystemUnLockType.DogAdvGuide, 31),
        Opens(SystemUnLockType.DogAdvGuideGift1, 31),
        Opens(SystemUnLockType.Mine, 33),
        Opens(SystemUnLockType.Research, 33),
        Opens(SystemUnLockType.Recommend, 34),
        Opens(SystemUnLockType.MoxiGrowUp, 35),
        Opens(SystemUnLockType.RoleSkill, 36),
        Opens(SystemUnLockType.Turntable, 37),
        Opens(SystemUnLockType.Atlas, 38),
        Opens(SystemUnLockType.Diary7, 39),
        Opens(SystemUnLockType.Square, 40),
        Opens(SystemUnLockType.Chat, 40),
        Opens(SystemUnLockType.MasteryCommon, 41),
        Opens(SystemUnLockType.Relic, 42),
        Opens(SystemUnLockType.RelicStage, 42),
        Opens(SystemUnLockType.SecretShop, 43),
        Opens(SystemUnLockType.GrowthFund, 43),
        Opens(SystemUnLockType.FlowerRoom, 44),
        Opens(SystemUnLockType.BattleArena, 45),
        Opens(SystemUnLockType.Ranking, 45),
        Opens(SystemUnLockType.PremiumMergeCard, 46),
        Opens(SystemUnLockType.DogAdvGuideGift2, 46),
        Opens(SystemUnLockType.FirstCharge, 47),
        Opens(SystemUnLockType.AdvCharge, 47),
        Opens(SystemUnLockType.PassCard, 48),
        Opens(SystemUnLockType.OnceRankActivity, 49),
        Opens(SystemUnLockType.Union, 50),
        Opens(SystemUnLockType.TotalRecharge, 52),
        Opens(SystemUnLockType.GameMarket, 55),
        Opens(SystemUnLockType.GameMarketFlyChest, 55),
        Opens(SystemUnLockType.DogAdvGuideGift3, 58),
        Opens(SystemUnLockType.Characteristic, 60),
        Opens(SystemUnLockType.TraitStage, 60),
        Opens(SystemUnLockType.FinalCharge, 64),
        Opens(SystemUnLockType.MasteryPromotion, 65),
        Opens(SystemUnLockType.LoopRankActivity, 66, day: 8),
        Opens(SystemUnLockType.DragonFight, 70),
        Opens(SystemUnLockType.DogAdvGuideGift4, 75),
        // There is no platform here whose account could be bound.
        Opens(SystemUnLockType.SnsAccountBind, 0) with { Invalid = true });

    static CfgSystemUnLock Opens(SystemUnLockType type, int after, int day = 0, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) =>
        new(file, line) { Id = (int)type, Type = type, SystemName = TextIds.SystemName(type), StageId = after, OpenDay = day };
}
