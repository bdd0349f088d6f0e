using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Halvost.Content.Tables;

/// <summary>
/// Ids of the texts that belong to rows: a range for each kind of text, plus the id of the row. So loops
/// can name them, and content/texts has them in the order of the rows.
/// </summary>
public static class TextIds
{
    static readonly ConcurrentDictionary<int, string> owners = [];

    /// <summary>Who makes a range too long, or begins one in the middle of another, would show words that mean something else.</summary>
    static int Own(int id, [CallerMemberName] string kind = "") => owners.GetOrAdd(id, kind) is var owner && owner == kind ? id
        : throw new InvalidOperationException($"text {id} would be both {owner} and {kind}: give one of them another range in content/tables/TextIds.cs");

    public static int StatsGroup(int group) => Own(1_000_000 + group);
    public static int StatsName(StatsType type) => Own(1_000_100 + (int)type);
    public static int StatsDesc(StatsType type) => Own(1_000_200 + (int)type);

    public static int PropsName(int item) => Own(OfItem(2_000_000, item));
    public static int PropsDesc(int item) => Own(OfItem(3_000_000, item));
    public static int PropsGet(int item) => Own(OfItem(4_000_000, item));

    /// <summary>A million ids hold 99 kinds. Those that came later have ranges ten times as wide.</summary>
    static int OfItem(int range, int item) => (item < 1_000_000 ? range : range * 10) + item;

    /// <summary>Skills, pets, gear, leaders, relics and all else that can be an item have the name of their item.</summary>
    public static int NameOf(PropsType type, int index) => PropsName(Ids.Props.Of(type, index));

    public static int LeaderSays(int number) => Own(1_001_000 + number);
    public static int PetSays(int number) => Own(1_001_100 + number);
    public static int EnemySays(int number) => Own(1_001_200 + number);
    public static int SystemName(SystemUnLockType type) => Own(1_002_000 + (int)type);
    public static int SystemWords(SystemUnLockType type) => Own(1_002_100 + (int)type);
    public static int FirstName(int number) => Own(1_003_100 + number);
    public static int LastName(int number) => Own(1_003_200 + number);
    public static int TraitTab(int number) => Own(1_004_000 + number);
    public static int TraitWords(int number) => Own(1_004_010 + number);
    public const int TraitPause = 1_004_020;
    public static int AdText(AdType type) => Own(1_005_000 + (int)type);

    public static int ChapterName(int chapter) => Own(1_010_000 + chapter);
    public static int EnemyName(int model) => Own(1_011_000 + model);
    public static int PieceName(EquipmentType type, int level) => Own(1_012_000 + (int)type * 100 + level);
    public static int EnhancePlace(EquipmentType type, int place) => Own(1_013_000 + (int)type * 10 + place);

    /// <summary>Of skills that are no items.</summary>
    public static int SkillName(int skill) => Own(1_020_000 + skill);
    public static int SkillDesc(int skill) => Own(1_021_000 + skill);
    public static int DungeonName(StageType type) => Own(1_022_000 + (int)type);
    public static int DungeonDesc(StageType type) => Own(1_022_010 + (int)type);
    public static int EffectName(int effect) => Own(1_022_100 + effect);
    public static int EffectDesc(int effect) => Own(1_022_200 + effect);

    public static int SkillFamilyName(SkillStrategy type) => Own(1_030_000 + (int)type);
    public static int SkillFamilyDesc(SkillStrategy type) => Own(1_030_100 + (int)type);
    /// <summary>Its name is the text with the number of the tag.</summary>
    public static int PetFamilyDesc(PetTag tag) => Own(1_030_200 + (int)tag % 100);
    public static int LineUpName(int lineUp) => Own(1_030_300 + lineUp);
    public static int LineUpDesc(int lineUp) => Own(1_030_400 + lineUp);
    public static int RelicDesc(int relic) => Own(1_031_000 + relic);
    public static int RelicClassName(RelicClass type) => Own(1_031_100 + (int)type);
    public static int BookName(int entry) => Own(1_032_000 + entry);
    /// <summary>"Attack +{0}%".</summary>
    public static int StatsMore(StatsType type) => Own(1_033_000 + (int)type);

    /// <summary>With the progress and the goal; <see cref="TaskWords"/> without.</summary>
    public static int DailyTask(int id) => Own(1_040_000 + id);
    public static int TaskWords(TaskActionType action) => Own(1_041_000 + (int)action);
    /// <summary>Most have the name of their item.</summary>
    public static int FundName(FundType type) => type == FundType.FundDragonFight ? Own(1_042_000) : NameOf(PropsType.FundGift1 + (int)type, 0);
    public static int FundLevel(FundType type) => Own(1_042_100 + (int)type);
    public const int GuideReach = 1_042_200;
    public static int LetterTitle(int id) => Own(1_043_000 + id);
    public static int LetterText(int id) => Own(1_043_100 + id);
    public static int PackName(int pack) => Own(6_000_000 + pack);
    public static int PassLine(int number) => Own(1_044_000 + number);

    public static int ContestName(RankActivity type) => Own(1_045_000 + (int)type);
    public static int ContestScore(RankActivity type) => Own(1_045_100 + (int)type);
    public static int ContestDesc(RankActivity type) => Own(1_045_200 + (int)type);
    public static int ContestTask(RankActivity type) => Own(1_045_300 + (int)type);
    public static int RaceLabel(int stage) => Own(1_045_400 + stage);
    public static int BenchName(int bench) => Own(1_046_000 + bench);
    /// <summary>With the level or number so far and the goal.</summary>
    public static int BenchLevel(int bench) => Own(1_046_010 + bench);
    public static int BenchSales(int bench) => Own(1_046_020 + bench);
    public const int MarketWorkers = 1_046_030, MarketLearn = 1_046_031;
    public static int AbilityName(MarketAbility type) => Own(1_046_100 + (int)type);
    public static int AbilityName(MarketAbility type, int bench) => Own(1_046_110 + 10 * (int)type + bench);
    public static int AbilityDesc(MarketAbility type) => Own(1_046_200 + (int)type);

    /// <param name="number">From 1.</param>
    public static int GuideLine(int guide, int number) => Own(1_100_000 + guide * 100 + number);
}
