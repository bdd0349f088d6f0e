namespace Halvost.Game;

/// <summary>The skills that the player owns and uses. A skill is owned when it has a level.</summary>
[Service(130)]
public sealed partial class SkillService : Service<SkillService>
{
    public SkillData SkillData { get; private set; } = new();

    public override void Init(S2CServerLogin login)
    {
        SkillData = login.SkillData ?? new();
        DataMgr.Inst.InitSkill();
    }

    /// <summary>Raises a skill by one level, or with 0 all of them as far as their copies go. A refusal changes nothing.</summary>
    public async Task<Result<S2CSkillUpgrade>> RequestSkillUpgrade(int id)
    {
        var result = await Ask<S2CSkillUpgrade>(new C2SSkillUpgrade { Id = id }, quiet: true);
        if (!result.Ok) return result;
        foreach (var (skill, level) in result.Reply!.SkillsLevel)
        {
            var old = SkillData.SkillsLevel.TryGetValue(skill, out var known) ? known : level;
            SkillData.SkillsLevel[skill] = level;
            if (old < level) SkillUpgradeEvent.SendEventMessage(id, level);
        }
        DataMgr.Inst.RefreshStats(StatsSystem.Skills);
        return result;
    }

    /// <param name="usingSkillIds">Every slot, 0 for an empty one.</param>
    public async Task<Result<S2CUsingSkillsUpdate>> RequestUsingSkillUpdate(IReadOnlyList<int> usingSkillIds)
    {
        var result = await Ask<S2CUsingSkillsUpdate>(new C2SUsingSkillsUpdate { Ids = { usingSkillIds } }, quiet: true);
        if (!result.Ok) return result;
        SkillData.UsingSkillIds.Clear();
        SkillData.UsingSkillIds.Add(usingSkillIds);
        DataMgr.Inst.RefreshStats(StatsSystem.SkillStrategy);
        return result;
    }
}
