namespace Halvost.Rules;

/// <summary>
/// A kind of dungeon, as client, server and content check know it: who stands on each level, and what a win brings. How it
/// is fought is the client's <c>BattleStage</c> of the same kind.
/// </summary>
public abstract class Dungeon
{
    static readonly Dictionary<StageType, Type> kinds = StageAttribute.Find(typeof(Dungeon));
    static readonly Dictionary<StageType, Dungeon> inUse = kinds.Keys.ToDictionary(type => type, type => Make(type, null));

    Tables? tables;

    public static Dungeon Of(StageType type) => inUse.TryGetValue(type, out var dungeon) ? dungeon : throw new InvalidOperationException($"{type}: {Missing}");

    /// <summary>Of tables that are not in use yet. Null for a kind that nobody has written.</summary>
    public static Dungeon? Of(StageType type, Tables tables) => kinds.ContainsKey(type) ? Make(type, tables) : null;

    public const string Missing = "no Dungeon in src/Rules has its mark";

    static Dungeon Make(StageType type, Tables? tables)
    {
        var dungeon = (Dungeon)Activator.CreateInstance(kinds[type])!;
        (dungeon.Type, dungeon.tables) = (type, tables);
        return dungeon;
    }

    protected Tables Tables => tables ?? TableMgr.Tables;

    public StageType Type { get; private set; }

    /// <summary>They are numbered from 1.</summary>
    public abstract int Levels { get; }

    /// <summary>How many follow each other on a level.</summary>
    public abstract int Waves(int level);

    /// <summary>In each wave. The home screen shows what is left of a single enemy, and counts the waves of several.</summary>
    public virtual int EnemiesInWave => 1;

    public abstract int SceneId(int level);

    /// <summary>Everybody who may stand there: his style, which is loaded before the fight.</summary>
    public abstract IEnumerable<int> Styles(int level);

    /// <summary>The rules by which a level is fought.</summary>
    public virtual IReadOnlyList<int> Effects(int level) => [];

    /// <summary>What each win brings, each by its own chance.</summary>
    public abstract IEnumerable<Drops> Rewards(int level);

    /// <summary>What the first win of a level brings instead.</summary>
    public virtual IEnumerable<Item>? FirstRewards(int level) => null;

    public List<Drops> Rewards(int level, bool isFirst) => [.. isFirst && FirstRewards(level) is { } first ? first.Select(Sure) : Rewards(level)];

    protected static Drops Sure(Item item) => new() { DropsId = item.Id, Num = item.Num, Possibility = 10_000 };
}
