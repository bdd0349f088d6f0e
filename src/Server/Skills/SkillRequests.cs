namespace Halvost.Server;

sealed class UsingSkillsUpdate : Handler<C2SUsingSkillsUpdate, S2CUsingSkillsUpdate>
{
    protected override S2CUsingSkillsUpdate Answer(Call call, C2SUsingSkillsUpdate request)
    {
        var data = call.Player.Data.SkillData;
        Loadouts.Use(call.Player, SystemUnLockType.Skill, data.UsingSkillIds, data.SkillSiteCount, data.SkillsLevel, request.Ids);
        return new();
    }
}

sealed class SkillUpgrade : Handler<C2SSkillUpgrade, S2CSkillUpgrade>
{
    protected override S2CSkillUpgrade Answer(Call call, C2SSkillUpgrade request)
    {
        var player = call.Player;
        var (risen, paid) = Loadouts.Upgrade(player, SystemUnLockType.Skill, PropsType.Skill, player.Data.SkillData.SkillsLevel, step => step.SkillCost, request.Id);
        return new() { SkillsLevel = { risen }, CostDatas = { paid.Costs } };
    }

    protected override S2CSkillUpgrade Repeated(Player player, S2CSkillUpgrade reply)
    {
        Loadouts.Renew(reply.SkillsLevel, player.Data.SkillData.SkillsLevel);
        return reply;
    }
}
