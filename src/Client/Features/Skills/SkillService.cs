using Buf;
using Cfg;

namespace Halvost.Game;

/// <summary>The skills that the player owns and uses. A skill is owned when it has a level.</summary>
public sealed partial class SkillService : Singleton<SkillService>
{
    public SkillData SkillData { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        SkillData = login.SkillData ?? new();
    }

    /// <summary>Raises a skill by one level, or with 0 all of them as far as their copies go. A refusal changes nothing.</summary>
    public async Task<(ErrorCode Error, S2CSkillUpgrade? Reply)> RequestSkillUpgrade(int id)
    {
        var (error, reply, _) = await NetworkMgr.Inst.Request<S2CSkillUpgrade>(new C2SSkillUpgrade { Id = id }, quiet: true);
        if (error != ErrorCode.None || reply is null) return (error, reply);
        HandleCostEvent.Send(reply.CostDatas);
        foreach (var (skill, level) in reply.SkillsLevel)
        {
            var old = SkillData.SkillsLevel.TryGetValue(skill, out var known) ? known : level;
            SkillData.SkillsLevel[skill] = level;
            if (old < level) SkillUpgradeEvent.SendEventMessage(id, level);
        }
        return (error, reply);
    }

    /// <param name="usingSkillIds">Every slot, 0 for an empty one.</param>
    public async Task<(ErrorCode Error, S2CUsingSkillsUpdate? Reply)> RequestUsingSkillUpdate(IReadOnlyList<int> usingSkillIds)
    {
        var (error, reply, _) = await NetworkMgr.Inst.Request<S2CUsingSkillsUpdate>(new C2SUsingSkillsUpdate { Ids = { usingSkillIds } }, quiet: true);
        if (error != ErrorCode.None || reply is null) return (error, reply);
        SkillData.UsingSkillIds.Clear();
        SkillData.UsingSkillIds.Add(usingSkillIds);
        DataMgr.Inst.RefreshSkillStrategyStats();
        SkillStatsEnhanceUpdateEvent.SendEventMessage();
        return (error, reply);
    }
}
