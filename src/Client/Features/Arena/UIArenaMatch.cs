namespace Halvost.UI;

/// <summary>Shows both opponents for a second, then they fight.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIArenaMatch : UIWindow<UIArenaMatchComps>
{
    public sealed record Args(S2CLeagueStartRankMatch Match) : WindowArgs<UIArenaMatch>;

    int opening;

    protected override void OnRefresh()
    {
        var (arena, build, reply) = (ArenaServices.Inst, DataMgr.Inst.GetPlayerBattleData(), Given<Args>()!.Match);
        var rival = arena.GetEnemyRankData();
        Comps.mArenaMatchCellCompsItemPlayL.Show(UserService.Inst.PlayerData.BaseData, build, arena.LeagueRankData.RankScore, false);
        Comps.mArenaMatchCellCompsItemPlayR.Show(rival?.BaseData ?? reply.EnemyBaseData, reply.EnemyBattleData, rival?.RankScore, true);
        Comps.Play();
        GoBattle(reply).Forget();
    }

    protected override void OnClose() => opening++;

    async Task GoBattle(S2CLeagueStartRankMatch reply)
    {
        var mine = ++opening;
        await Tasks.DelayUnscaled(DuelEntrance.Seconds);
        // The game may have gone back to the login meanwhile.
        if (mine != opening) return;
        if (!BattleMgr.Exists)
        {
            Close();
            return;
        }
        var own = UserService.Inst.PlayerData.BaseData;
        own.Power = $"{DataMgr.Inst.GetFightPower()}";
        // Both are seen until the battle is.
        var hasBegun = await BattleArenaPvpMgr.Made.EnterBattle(new(own, DataMgr.Inst.GetPlayerBattleData(), reply.EnemyBaseData, reply.EnemyBattleData));
        if (mine == opening) Close();
        // Without its pictures the duel can't be fought; the ticket is spent.
        if (!hasBegun && BattleMgr.Exists) await ArenaServices.Inst.RequestLeagueSettleRankMatch(false);
    }
}

public sealed partial class UIArenaMatchComps : IDuelEntrance;
