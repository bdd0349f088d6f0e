namespace Halvost.Battle;

/// <summary>Two leaders who stand and fight each other, with their pets. Whoever looks for an enemy finds the other leader.</summary>
/// <param name="builds">The record of each side.</param>
/// <param name="onDeath">Hears of everyone who has just died.</param>
public sealed class BattleArenaUnitHelper(BattleServiceMgr serviceMgr, Func<BattleCamp, PlayerBattleData> builds, Action<Unit> onDeath) : DuelUnits(serviceMgr, onDeath)
{
    const double beginners = 2.3;

    /// <summary>In attacks: from here on a skill's blow shortens a duel.</summary>
    const double heavyBlow = 9;

    readonly BattleCampUnitData[] camps = [new(serviceMgr, BattleCamp.Player), new(serviceMgr, BattleCamp.Enemy)];
    readonly List<Unit> searchTargetsResult = [];

    public BattleCampUnitData GetUnitData(BattleCamp camp) => camps[(int)camp];

    /// <summary>A whole side with its skills.</summary>
    public void CreateCampUnits(BattleCamp camp) => GetUnitData(camp).Create<ArenaLeader>(builds(camp));

    public override Leader CreateLeader(BattleCamp camp, int leaderId, int leaderSkinId) => GetUnitData(camp).CreateLeader<ArenaLeader>(builds(camp), leaderId, leaderSkinId);

    public override void CreatePets(BattleCamp camp, IReadOnlyList<int> usingPets, IReadOnlyList<int> petLevels) => GetUnitData(camp).CreatePets(builds(camp), usingPets, petLevels);

    /// <summary>
    /// What multiplies damage grows faster than health in the course of a year; so that a duel goes on lasting, both get as much
    /// more health as their bonuses are larger than those of beginners, and more again where a skill would end it with its first blow.
    /// </summary>
    public override BigInteger LentHealth =>
        BattleCampUnitData.LentHealth * (BigInteger)(BattleHelper.One * Math.Max(1, Math.Sqrt(Bonus(builds(BattleCamp.Player)) * Bonus(builds(BattleCamp.Enemy))) / beginners)) / BattleHelper.One;

    /// <summary>What the average hit does for each point of attack.</summary>
    static double Bonus(PlayerBattleData build)
    {
        return (1 + Math.Min(1, Of(StatsType.CHC)) * (Of(StatsType.CHD) - 1)) * (1 + Of(StatsType.ADNorm)) * (1 + Of(StatsType.FD)) * (1 + Of(StatsType.SD)) * Math.Max(1, HeaviestBlow(build) / heavyBlow);

        double Of(StatsType type) => build.Stats.TryGetValue((int)type, out var text) && ExternalTypeUtil.TryParse(text, out var value) ? (double)value / BattleHelper.One : 0;
    }

    static double HeaviestBlow(PlayerBattleData build) =>
        build.UsingSkillIds.Zip(build.UsingSkillLevels).Max(skill => skill.First == 0 ? 0 : (double?)TableMgr.Tables.TbSkill.Get(skill.First).EffectValue.GetValue(skill.Second) / BattleHelper.One) ?? 0;

    // ---- who is there ----

    public override Unit? GetLeader(BattleCamp camp) => GetUnitData(camp).Leader;
    public override List<Unit?> GetUsingPets(BattleCamp camp) => [.. GetUnitData(camp).Pets];
    public override BigInteger GetTotalPetAtk(BattleCamp camp) => GetUnitData(camp).TotalPetAtk;
    public override List<Unit> GetCurEnemies(BattleCamp camp) => GetLeader(camp == BattleCamp.Player ? BattleCamp.Enemy : BattleCamp.Player) is { } other ? [other] : [];

    public override List<Unit> SearchEnemies(BattleCamp camp, SearchType searchType, BattlePoint pos, SearchTargetType targetType, int rangeX, int rangeY)
    {
        searchTargetsResult.Clear();
        if (GetLeader(camp == BattleCamp.Player ? BattleCamp.Enemy : BattleCamp.Player) is { } other) searchTargetsResult.Add(other);
        return searchTargetsResult;
    }

    // ---- ticks ----

    public override void Update(double deltaTime)
    {
        foreach (var camp in camps) camp.Update(deltaTime);
    }

    public override void UpdateView(double deltaTime)
    {
        foreach (var camp in camps) camp.UpdateView(deltaTime);
    }

    public override void Clear()
    {
        foreach (var camp in camps) camp.Clear();
        base.Clear();
    }
}
