namespace Halvost.Tests.Stages;

/// <summary>Somebody who has come as far as a main stage, on his way into a dungeon.</summary>
sealed class Visit : IDisposable
{
    /// <summary>More than anything in a dungeon holds out.</summary>
    public const int Mighty = 100_000_000;

    readonly int attack;

    /// <param name="passed">The last main stage that he has passed.</param>
    /// <param name="attack">Of his leader, whatever he owns.</param>
    public Visit(int passed, int attack, Action<Player>? change = null, bool hasWire = false, TableRows? tables = null, WorldOptions? options = null)
    {
        this.attack = attack;
        Field = new(tables, options, hasWire: hasWire);
        var stages = Player.Data.StageData;
        (stages.CurMainStageId, stages.CurMainStageWaveIndex, stages.MaxPassedStageIds[(int)StageType.Main]) = (passed + 1, 0, passed);
        change?.Invoke(Player);
        Field.Hear<BattleUnitCreated>(e => Strengthen(e.Unit));
        Field.Hear<QuitDungeonEvent>(Ends.Add);
        Field.LogIn();
        Field.Until(() => Field.Battle.Stage is MainStage && Field.Battle.Data.CurStageId == passed + 1);
    }

    public Field Field { get; }
    public List<QuitDungeonEvent> Ends { get; } = [];
    public Player Player => Field.Player;

    void Strengthen(Unit unit)
    {
        if (unit is not Leader) return;
        unit.SetBaseStats(StatsType.ATK, attack, true);
        unit.SetBaseStats(StatsType.HP, Mighty, true);
    }

    public Visit Enter(StageType type, int level = 1, params int[] effects)
    {
        EnterDungeonEvent.SendEventMessage(type, level, effects);
        Field.Until(() => Field.Battle.Stage is DungeonStage);
        return this;
    }

    /// <summary>Until he has left.</summary>
    public QuitDungeonEvent End()
    {
        Field.Until(() => Ends.Count > 0, 120);
        return Ends[^1];
    }

    /// <summary>By type, of both sides.</summary>
    public static string Items(params IEnumerable<DeltaProps> items) =>
        string.Join(", ", items.Select(item => $"{TableMgr.Tables.TbProps.Get(item.Id).Type} {item.Num}"));

    /// <summary>What the game and the world say that he has.</summary>
    public (string Game, string World) Count(params PropsType[] types)
    {
        string All(Func<PropsType, object> count) => string.Join(", ", types.Select(type => $"{type} {count(type)}"));
        return (All(type => DataMgr.Inst.GetPropsNum(type)), All(type => Player.Bag.Count(type)));
    }

    public void Dispose() => Field.Dispose();
}
