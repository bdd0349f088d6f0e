using Cfg;

namespace Halvost.Server;

/// <summary>A skill is owned from its first copy on, wherever that came from.</summary>
sealed class SkillsFeature : Feature
{
    public override void After(Call call, Player player) => Refresh(player);

    public override void Refresh(Player player)
    {
        var levels = player.Data.SkillData.SkillsLevel;
        foreach (var item in TableMgr.Tables.TbProps.OfType(PropsType.Skill))
            if (!levels.ContainsKey(item.Index) && player.Bag.Count(item.Id) > 0) levels[item.Index] = 1;
    }
}
