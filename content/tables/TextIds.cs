namespace Halvost.Content.Tables;

/// <summary>
/// Ids of the texts that belong to rows: a range for each kind of text, plus the id of the row. So loops
/// can name them, and content/texts has them in the order of the rows.
/// </summary>
static class TextIds
{
    public static int StatsGroup(int group) => 1_000_000 + group;
    public static int StatsName(StatsType type) => 1_000_100 + (int)type;
    public static int StatsDesc(StatsType type) => 1_000_200 + (int)type;

    public static int PropsName(int item) => 2_000_000 + item;
    public static int PropsDesc(int item) => 3_000_000 + item;
    public static int PropsGet(int item) => 4_000_000 + item;

    /// <summary>Skills, pets, gear, leaders, relics and all else that can be an item have the name of their item.</summary>
    public static int NameOf(PropsType type, int index) => PropsName(Ids.Props.Of(type, index));

    public static int LeaderSays(int number) => 1_001_000 + number;
    public static int PetSays(int number) => 1_001_100 + number;
    public static int EnemySays(int number) => 1_001_200 + number;
    public static int SystemName(SystemUnLockType type) => 1_002_000 + (int)type;
    public static int SystemWords(SystemUnLockType type) => 1_002_100 + (int)type;
    public static int FirstName(int number) => 1_003_100 + number;
    public static int LastName(int number) => 1_003_200 + number;
    public static int TraitTab(int number) => 1_004_000 + number;
    public static int TraitWords(int number) => 1_004_010 + number;
    public const int TraitPause = 1_004_020;
    public static int AdText(AdType type) => 1_005_000 + (int)type;

    public static int ChapterName(int chapter) => 1_010_000 + chapter;
    public static int EnemyName(int model) => 1_011_000 + model;
    public static int PieceName(EquipmentType type, int level) => 1_012_000 + (int)type * 100 + level;
    public static int EnhancePlace(EquipmentType type, int place) => 1_013_000 + (int)type * 10 + place;

    /// <summary>Of skills that are no items.</summary>
    public static int SkillName(int skill) => 1_020_000 + skill;
    public static int SkillDesc(int skill) => 1_021_000 + skill;
    public static int DungeonName(StageType type) => 1_022_000 + (int)type;
    public static int DungeonDesc(StageType type) => 1_022_010 + (int)type;
    public static int EffectName(int effect) => 1_022_100 + effect;
    public static int EffectDesc(int effect) => 1_022_200 + effect;

    public static int SkillFamilyName(SkillStrategy type) => 1_030_000 + (int)type;
    public static int SkillFamilyDesc(SkillStrategy type) => 1_030_100 + (int)type;
    /// <summary>Its name is the text with the number of the tag.</summary>
    public static int PetFamilyDesc(PetTag tag) => 1_030_200 + (int)tag % 100;
    public static int LineUpName(int lineUp) => 1_030_300 + lineUp;
    public static int LineUpDesc(int lineUp) => 1_030_400 + lineUp;
    public static int RelicDesc(int relic) => 1_031_000 + relic;
    public static int RelicClassName(RelicClass type) => 1_031_100 + (int)type;
    public static int BookName(int entry) => 1_032_000 + entry;
    /// <summary>"Attack +{0}%".</summary>
    public static int StatsMore(StatsType type) => 1_033_000 + (int)type;

    /// <summary>With the progress and the goal; <see cref="TaskWords"/> without.</summary>
    public static int DailyTask(int id) => 1_040_000 + id;
    public static int TaskWords(TaskActionType action) => 1_041_000 + (int)action;
    /// <summary>Most have the name of their item.</summary>
    public static int FundName(FundType type) => type == FundType.FundDragonFight ? 1_042_000 : NameOf(PropsType.FundGift1 + (int)type, 0);
    public static int FundLevel(FundType type) => 1_042_100 + (int)type;
    public const int GuideReach = 1_042_200;
    public static int LetterTitle(int id) => 1_043_000 + id;
    public static int LetterText(int id) => 1_043_100 + id;
    public static int PackName(int pack) => 6_000_000 + pack;
    public static int PassLine(int number) => 1_044_000 + number;

    public static int ContestName(RankActivity type) => 1_045_000 + (int)type;
    public static int ContestScore(RankActivity type) => 1_045_100 + (int)type;
    public static int ContestDesc(RankActivity type) => 1_045_200 + (int)type;
    public static int ContestTask(RankActivity type) => 1_045_300 + (int)type;
    public static int RaceLabel(int stage) => 1_045_400 + stage;
    public static int BenchName(int bench) => 1_046_000 + bench;
    /// <summary>With the level or number so far and the goal.</summary>
    public static int BenchLevel(int bench) => 1_046_010 + bench;
    public static int BenchSales(int bench) => 1_046_020 + bench;
    public const int MarketWorkers = 1_046_030, MarketLearn = 1_046_031;
    public static int AbilityName(MarketAbility type) => 1_046_100 + (int)type;
    public static int AbilityName(MarketAbility type, int bench) => 1_046_110 + 10 * (int)type + bench;
    public static int AbilityDesc(MarketAbility type) => 1_046_200 + (int)type;

    /// <param name="number">From 1.</param>
    public static int GuideLine(int guide, int number) => 1_100_000 + guide * 100 + number;
}
