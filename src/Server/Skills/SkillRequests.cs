using Buf;
using Cfg;

namespace Halvost.Server;

/// <summary>Fills the slots anew: each with a skill that is owned and stands nowhere else, or with none.</summary>
sealed class UsingSkillsUpdate : Handler<C2SUsingSkillsUpdate, S2CUsingSkillsUpdate>
{
    protected override S2CUsingSkillsUpdate Answer(Call call, C2SUsingSkillsUpdate request)
    {
        var data = call.Player.Data.SkillData;
        Call.Require(request.Ids.Count == data.UsingSkillIds.Count, reason: $"{request.Ids.Count} slots");
        for (var slot = 0; slot < request.Ids.Count; slot++)
        {
            var id = request.Ids[slot];
            if (id == 0) continue;
            Call.Require(slot < data.SkillSiteCount, reason: $"slot {slot} is locked");
            Call.Require(data.SkillsLevel.ContainsKey(id), reason: $"skill {id} is not owned");
            Call.Require(request.Ids.IndexOf(id) == slot, reason: $"skill {id} is used twice");
        }
        data.UsingSkillIds.Clear();
        data.UsingSkillIds.Add(request.Ids);
        return new();
    }
}

/// <summary>Copies make a skill better: one skill by one level, or all of them as far as their copies go.</summary>
sealed class SkillUpgrade : Handler<C2SSkillUpgrade, S2CSkillUpgrade>
{
    protected override S2CSkillUpgrade Answer(Call call, C2SSkillUpgrade request)
    {
        var (player, levels, reply) = (call.Player, call.Player.Data.SkillData.SkillsLevel, new S2CSkillUpgrade());
        Call.Require(player.Data.SystemUnlockData.UnlockedSystems.Contains((int)SystemUnLockType.Skill), reason: "skills are locked");
        if (request.Id == 0)
        {
            foreach (var id in levels.Keys.ToArray())
                while (Rise(player, id)) reply.SkillsLevel[id] = levels[id];
        }
        else
        {
            Call.Require(levels.ContainsKey(request.Id), reason: $"skill {request.Id} is not owned");
            Call.Require(Rise(player, request.Id), ErrorCode.PropsNotEnough);
            reply.SkillsLevel[request.Id] = levels[request.Id];
        }
        reply.CostDatas.Add(player.Bag.Costs);
        return reply;
    }

    static bool Rise(Player player, int id)
    {
        var levels = player.Data.SkillData.SkillsLevel;
        if (TableMgr.Tables.TbProps.Get(PropsType.Skill, id) is not { } item || TableMgr.Tables.TbShardsUpgrade.GetByLevel(levels[id]) is not { SkillCost: > 0 } step) return false;
        if (player.Bag.Count(item.Id) < step.SkillCost) return false;
        player.Bag.Pay(item.Id, step.SkillCost);
        levels[id]++;
        return true;
    }

    // Levels may have risen further since.
    protected override S2CSkillUpgrade Repeated(Player player, S2CSkillUpgrade reply)
    {
        foreach (var id in reply.SkillsLevel.Keys.ToArray()) reply.SkillsLevel[id] = player.Data.SkillData.SkillsLevel[id];
        return reply;
    }
}
