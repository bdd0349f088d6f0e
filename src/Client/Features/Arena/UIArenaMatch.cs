namespace Halvost.UI;

/// <summary>Shows both opponents for a second, then they fight.</summary>
[Window(Constants.UIMiddleOrder, fullScreen: true)]
public sealed class UIArenaMatch : UIWindow<UIArenaMatchComps>
{
    public sealed record Args(S2CLeagueStartRankMatch Match) : WindowArgs<UIArenaMatch>;

    const float Second = 1;

    int opening;

    protected override void OnRefresh()
    {
        var (arena, store) = (ArenaServices.Inst, DataMgr.Inst);
        Comps.mTransroot.SetActive(false);
        Comps.mTransroot.SetActive(true);
        Comps.mArenaMatchCellCompsItemPlayL.Show(UserService.Inst.PlayerData.BaseData, store.Data.LeaderId, arena.LeagueRankData.RankScore, false);
        var reply = Given<Args>()!.Match;
        var rival = arena.GetEnemyRankData();
        Comps.mArenaMatchCellCompsItemPlayR.Show(rival?.BaseData ?? reply.EnemyBaseData, reply.EnemyBattleData.LeaderId, rival?.RankScore, true);
        UniSoundHelper.PlayMoment("ArenaMatch");
        GoBattle(reply).Forget();
    }

    protected override void OnClose() => opening++;

    async Task GoBattle(S2CLeagueStartRankMatch reply)
    {
        var mine = ++opening;
        await Tasks.DelayUnscaled(Second);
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

public sealed partial class ArenaMatchCellComps
{
    public void Show(PlayerBaseData player, int leaderId, int? score, bool isRival)
    {
        mImgbg.Color = isRival ? new Color(0.72f, 0.22f, 0.33f) : new Color(0.2f, 0.4f, 0.82f);
        mTmpName.Value = Text.Escape(UIHelper.GetShowName(player));
        mTmpScore.Value = score is { } known ? $"{known:N0}" : "";
        if (TableMgr.Tables.TbLeader.GetOrDefault(leaderId) is { } leader) TableMgr.Tables.TbUnitStyle.Get(leader.UnitStyleId).SetSpine(mSpineRole, flipX: isRival);
    }
}
