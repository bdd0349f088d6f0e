namespace Halvost.Battle;

/// <summary>Both players of an arena duel: their cards, and how they fight.</summary>
public readonly record struct ArenaBattleData(PlayerBaseData PlayerBaseData, PlayerBattleData PlayerBattleData, PlayerBaseData EnemyBaseData, PlayerBattleData EnemyBattleData);

/// <summary>The player with his whole line-up against that of another player, who is not there.</summary>
public sealed class BattleArenaPvpMgr : DuelMgr<BattleArenaPvpMgr>
{
    /// <summary>The arena's row of the scenes.</summary>
    const int arena = 106;

    ArenaBattleData battleData = new(new(), new(), new(), new());

    public override BattleType BattleType => BattleType.ArenaPvp;
    protected override int LimitTime => TableMgr.Tables.TbCommon.Data.ArenaBattleTime;
    protected override int SceneId => arena;
    protected override IEnumerable<string> Assets => [.. AssetMgr.GetSceneResPaths(arena), .. AssetMgr.GetBuildResPaths(battleData.PlayerBattleData), .. AssetMgr.GetBuildResPaths(battleData.EnemyBattleData)];

    BattleArenaUnitHelper Units => (BattleArenaUnitHelper)ServiceMgr.GetService<IBattleUnitHelper>();

    public override object GetBattleData() => battleData;
    public override int GetLeaderEquipmentLevel(BattleCamp camp, EquipmentType type) => BuildOf(camp).UsingEquipments.TryGetValue((int)type, out var level) ? level : 0;

    PlayerBattleData BuildOf(BattleCamp camp) => camp == BattleCamp.Player ? battleData.PlayerBattleData : battleData.EnemyBattleData;

    public Task<bool> EnterBattle(ArenaBattleData data)
    {
        // Whoever is still on the field goes with his own record.
        if (IsShown) ExitBattle();
        battleData = data;
        return Enter();
    }

    protected override IBattleUnitHelper CreateUnitHelper() => new BattleArenaUnitHelper(ServiceMgr, BuildOf, HandleDeath);

    protected override void CreateUnits()
    {
        Units.CreateCampUnits(BattleCamp.Player);
        Units.CreateCampUnits(BattleCamp.Enemy);
    }

    protected override void OnSecond(int remaining) => BattleArenaTimeUpd.SendEventMessage(remaining);

    protected override bool IsAhead => Units.GetLeader(BattleCamp.Player)?.CurHp > Units.GetLeader(BattleCamp.Enemy)?.CurHp;

    protected override async Task OpenWindow()
    {
        if (IsSeen) await UniWindowHelper.OpenWindowAsync(new UIArenaBattle.Args(battleData));
    }

    protected override void CloseWindow()
    {
        UniWindowHelper.CloseWindow<UIArenaBattle>();
        UniWindowHelper.CloseWindow<UIArenaBattleSettle>();
    }

    protected override void OnSettled(bool isWin)
    {
        if (IsSeen) UniWindowHelper.OpenWindowAsync(new UIArenaBattleSettle.Args(isWin));
    }

    /// <summary>Without a picture it fights all the same; <see cref="DuelMgr{T}.FightResult"/> tells how it ended.</summary>
    static bool IsSeen => BattleMgr.Inst.BattleGo is not null;
}
