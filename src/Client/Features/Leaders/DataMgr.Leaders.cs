using Cfg;
using Halvost.Rules;

namespace Halvost.Game;

public sealed partial class DataMgr
{
    const string newLeadersKey = "NewLeaders", newLeaderSkinsKey = "NewLeaderSkins";

    /// <summary>Leaders and skins that the player has won and not looked at yet.</summary>
    public List<int> NewLeaders { get; private set; } = [];
    public List<int> NewLeaderSkins { get; private set; } = [];

    public bool IsLeaderOwned(int id) => Data.Leaders.ContainsKey(id);
    public int GetLeaderLevel(int id) => Data.Leaders.TryGetValue(id, out var leader) ? leader.Level : 1;
    public int GetLeaderStar(int id) => Data.Leaders.TryGetValue(id, out var leader) ? leader.Star : 0;

    /// <summary>0 for the leader's own look.</summary>
    public int GetLeaderUsingSkin(int id) => Data.Leaders.TryGetValue(id, out var leader) ? leader.UsingSkin : 0;

    /// <summary>Where the level stops until the next breakthrough.</summary>
    public int GetLeaderCurMaxLevel(int id) => TableMgr.Tables.TbCommon.Data.LeaderMaxLevel * (GetLeaderStar(id) + 1);

    public bool LearNeedBreak(int id, int level = -1) => IsLeaderOwned(id) && (level == -1 ? GetLeaderLevel(id) : level) >= GetLeaderCurMaxLevel(id);
    public bool IsLeaderSkillUnlocked(int id) => GetLeaderLevel(id) >= TableMgr.Tables.TbCommon.Data.LeaderSkillUnlockLevel;
    public bool IsNewLeaderSkin(int skinId) => NewLeaderSkins.Contains(skinId);
    public bool HasNewLeaderSkins(int id) => TableMgr.Tables.TbLeader.Get(id).Skins.Any(NewLeaderSkins.Contains);

    public void InitLeader()
    {
        NewLeaders = AccountStore.Load<List<int>>(newLeadersKey);
        NewLeaderSkins = AccountStore.Load<List<int>>(newLeaderSkinsKey);
        RefreshLeaderOwnEffectStats();
        Hear<PropsNumUpdateEvent>(OnLeaderWon);
    }

    public void RefreshLeaderOwnEffectStats() => RefreshStats(StatsSystem.Roles);

    [Stats<LeaderStatsEnhanceUpgrade>(StatsSystem.Roles)]
    void FillLeaderStats(StatsEffects sum) => StatsSources.Roles(sum, RoleService.Inst.RoleData);

    /// <summary>The player has looked at the leader.</summary>
    public void CheckNewLeaders(int id)
    {
        if (NewLeaders.Remove(id)) SaveNewLeaders();
    }

    /// <summary>The player has put the skin on.</summary>
    public void CheckNewLeadersSkin(int id)
    {
        if (NewLeaderSkins.Remove(id)) SaveNewLeaders();
    }

    void SaveNewLeaders()
    {
        AccountStore.Save(newLeadersKey, NewLeaders);
        AccountStore.Save(newLeaderSkinsKey, NewLeaderSkins);
        Badge(CheckLeaderBadge).Ask();
    }

    void OnLeaderWon(PropsNumUpdateEvent e)
    {
        var id = e.Cfg.Index;
        if (e.Cfg.Type == PropsType.Leader && !IsLeaderOwned(id))
        {
            Data.Leaders[id] = new() { Id = id, Level = 1 };
            NewLeaders.Add(id);
        }
        else if (e.Cfg.Type == PropsType.LeaderSkin && (e.NewNum - e.DeltaNum).Sign <= 0 && !NewLeaderSkins.Contains(id)) NewLeaderSkins.Add(id);
        else return;
        SaveNewLeaders();
    }
}
