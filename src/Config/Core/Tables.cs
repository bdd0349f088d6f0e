using Cfg.Arena;
using Cfg.Equipment;
using Cfg.Flower;
using Cfg.Gameplay;
using Cfg.Gear;
using Cfg.Guild;
using Cfg.Illustrated;
using Cfg.Market;
using Cfg.Mastery;
using Cfg.Output;
using Cfg.Pet;
using Cfg.Ranking;
using Cfg.Relic;
using Cfg.ReSearch;
using Cfg.Strategy;
using Cfg.Trait;

namespace Cfg;

/// <summary>All tables of the game. References may point forward: they are resolved when every table is there.</summary>
[TableSet(
    typeof(CfgService),
    typeof(CfgInitial),
    typeof(CfgCommon),
    typeof(CfgProps),
    typeof(CfgLocalization),
    typeof(CfgName),
    typeof(CfgSound),
    typeof(CfgRoll),
    typeof(CfgSystemUnLock),
    typeof(CfgAdVip),
    typeof(CfgGuide),
    typeof(CfgGuideStep),
    typeof(CfgAssignmentIcon),
    typeof(CfgAdjustPoint),
    typeof(CfgShardsUpgrade),
    typeof(CfgPictorialBook),
    typeof(CfgReSearch),
    typeof(CfgTraitEntry),
    typeof(CfgTraitEffect),
    typeof(CfgTraitRoll),
    typeof(CfgWeapon),
    typeof(CfgArmor),
    typeof(CfgUnitStyle),
    typeof(CfgPet),
    typeof(CfgStats),
    typeof(CfgLeader),
    typeof(CfgLeaderSkin),
    typeof(CfgBullet),
    typeof(CfgSkill),
    typeof(CfgScene),
    typeof(CfgEnemyStats),
    typeof(CfgEnemyModel),
    typeof(CfgMainStage),
    typeof(CfgDungeonEnter),
    typeof(CfgGemStage),
    typeof(CfgGoldStage),
    typeof(CfgRelicStage),
    typeof(CfgTraitStage),
    typeof(CfgDungeonEffect),
    typeof(CfgMine),
    typeof(CfgShopSummon),
    typeof(CfgAdConfig),
    typeof(CfgOfflineReward),
    typeof(CfgMail),
    typeof(CfgAssignment),
    typeof(CfgAssignmentDay),
    typeof(CfgChest),
    typeof(CfgActivityChest),
    typeof(CfgAssignmentBoom),
    typeof(CfgAssignmentGrowUp),
    typeof(CfgAssignmentDiary),
    typeof(CfgAssignmentDiaryExtra),
    typeof(CfgDogAdvGuide),
    typeof(CfgAssignmentDayMine),
    typeof(CfgFund),
    typeof(CfgShopItemStyle),
    typeof(CfgShopItem),
    typeof(CfgPassCard),
    typeof(CfgPassCardQuest),
    typeof(CfgIapTotal),
    typeof(CfgFirstChargeGift),
    typeof(CfgEquipmentChestCost),
    typeof(CfgEquipmentChestUpgrade),
    typeof(CfgEquipmentCombineGridUnlock),
    typeof(CfgEquipment),
    typeof(CfgEquipmentEnhance),
    typeof(CfgMastery),
    typeof(CfgRelicClass),
    typeof(CfgRelic),
    typeof(CfgRelicEnhance),
    typeof(CfgMarketBase),
    typeof(CfgMarketWorkbench),
    typeof(CfgMarketAbility),
    typeof(CfgMarketQuest),
    typeof(CfgHead),
    typeof(CfgHeadBox),
    typeof(CfgPlayerTitle),
    typeof(CfgTopRankingActivity),
    typeof(CfgTotalChargeRewards),
    typeof(CfgRankLeader),
    typeof(CfgSeed),
    typeof(CfgPlant),
    typeof(CfgGreenHouseLevel),
    typeof(CfgGreenHouseRankScore),
    typeof(CfgGreenHouseVIP),
    typeof(CfgGreenHouseRankReward),
    typeof(CfgSkillStrategy),
    typeof(CfgPetStrategy),
    typeof(CfgStrategyRecommend),
    typeof(CfgRankArenaScore),
    typeof(CfgRankArenaReward),
    typeof(CfgDragonFight),
    typeof(CfgGuildLevel),
    typeof(CfgGuildQuest),
    typeof(CfgGuildTree))]
public sealed partial class Tables
{
    public IReadOnlyList<ITable> All { get; }

    public void ResolveRef()
    {
        foreach (var table in All)
            table.ResolveRef(this);
    }
}
