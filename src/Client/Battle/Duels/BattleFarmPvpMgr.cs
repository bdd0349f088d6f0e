namespace Halvost.Battle;

/// <summary>Both pets of a farm's duel, with the stats they have in it.</summary>
public readonly record struct FarmBatteData(int PlayerPetId, IReadOnlyDictionary<StatsType, BigInteger> PlayerStats, int EnemyPetId, IReadOnlyDictionary<StatsType, BigInteger> EnemyStats);

/// <summary>A guard against a thief's pet. Whoever falls first has lost; when the time is up, the guard has.</summary>
public sealed class BattleFarmPvpMgr : DuelMgr<BattleFarmPvpMgr>
{
    /// <summary>The greenhouse's row of the scenes.</summary>
    const int greenhouse = 107;

    FarmBatteData data = new(0, new Dictionary<StatsType, BigInteger>(), 0, new Dictionary<StatsType, BigInteger>());
    S2CDeportationStart opponent = new();

    public override BattleType BattleType => BattleType.FarmPvp;
    protected override int LimitTime => TableMgr.Tables.TbCommon.Data.DeportationTime;
    protected override int SceneId => greenhouse;
    protected override IEnumerable<string> Assets => [.. AssetMgr.GetPetResPaths(data.PlayerPetId), .. AssetMgr.GetPetResPaths(data.EnemyPetId)];
    protected override double SpeedOf(int speedUpNum) => 1;

    public FarmDuelUnits Units => (FarmDuelUnits)ServiceMgr.GetService<IBattleUnitHelper>();

    public override object GetBattleData() => data;
    public override int GetLeaderEquipmentLevel(BattleCamp camp, EquipmentType type) => throw new NotSupportedException();

    public Task<bool> EnterFarmBattle(FarmBatteData battle, S2CDeportationStart answer)
    {
        // Whoever is still on the field goes with his own record.
        if (IsShown) ExitBattle();
        (data, opponent) = (battle, answer);
        return Enter();
    }

    protected override IBattleUnitHelper CreateUnitHelper() => new FarmDuelUnits(ServiceMgr, HandleDeath);

    protected override void CreateUnits()
    {
        Units.CreatePet(true, data.PlayerPetId, data.PlayerStats);
        Units.CreatePet(false, data.EnemyPetId, data.EnemyStats);
    }

    protected override void OnSecond(int remaining) => FarmBattleTimeUpdateEvent.SendEventMessage(remaining);

    protected override bool IsAhead => false;

    protected override bool IsDecisive(Unit unit) => true;

    protected override void OnSettled(bool isWin)
    {
        ExitBattle();
        if (BattleMgr.Inst.BattleGo is not null) UniWindowHelper.OpenWindowAsync(new UIFarmPvpResult.Args(isWin));
    }

    protected override async Task OpenWindow()
    {
        if (BattleMgr.Inst.BattleGo is not null) await UniWindowHelper.OpenWindowAsync(new UIFarmPvp.Args(data.PlayerPetId, opponent));
    }

    protected override void CloseWindow() => UniWindowHelper.CloseWindow<UIFarmPvp>();
}
