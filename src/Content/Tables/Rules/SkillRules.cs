namespace Halvost.Content.Tables;

/// <summary>Skills: what each type reads from its row.</summary>
sealed class SkillRules : TableRules
{
    /// <param name="Params">Entries of ExtraParams that are read.</param>
    /// <param name="Above">Entry that something divides by, -1 for none.</param>
    readonly record struct Needs(int Params, int Assets = 0, int Above = -1);

    static Needs Of(SkillType type) => type switch
    {
        SkillType.SlimyPress or SkillType.Reaper or SkillType.Terrify or SkillType.LordofHell or SkillType.MeteorShower or SkillType.BlockCounter or SkillType.DragonBreath => new(1),
        SkillType.DetonativeSlime or SkillType.BirdStrike or SkillType.MeteorSwarm or SkillType.ThunderstormClouds => new(2),
        SkillType.BatBombardier or SkillType.DarkClouds => new(3),
        SkillType.Battlesphere => new(3, Above: 2),
        SkillType.SummonHydra or SkillType.Weapon => new(4),
        SkillType.Shield => new(3, Assets: 1),
        SkillType.MagicCoin or SkillType.SummonEvilSpirit => new(6, Assets: 2),
        SkillType.HellSoldier => new(10, Above: 8),
        _ => new(0),
    };

    protected override void Check()
    {
        foreach (var skill in Tables.TbSkill.DataList)
        {
            Expect(skill.Type is not (SkillType.Empy or SkillType.IrradiatingComet or SkillType.WarriorBreaker), skill, $"nobody can cast the type {skill.Type}");
            var needs = Of(skill.Type);
            Expect(skill.ExtraParams.Count >= needs.Params, skill, $"{skill.Type} reads {needs.Params} ExtraParams, there are {skill.ExtraParams.Count}");
            Expect(needs.Above < 0 || skill.ExtraParams.ElementAtOrDefault(needs.Above) > 0, skill, $"{skill.Type} divides by ExtraParams[{needs.Above}]");
            Expect(skill.SubResPath.Count >= needs.Assets, skill, $"{skill.Type} uses {needs.Assets} SubResPath, there are {skill.SubResPath.Count}");
            Expect(skill.EffectBullets.Count > 0, skill, "needs a bullet");
            Expect(skill.Type != SkillType.DragonBreath || Tables.TbSkill.GetOrDefault(skill.ExtraParams[0]) is not null, skill, "ExtraParams[0] must be the skill that follows");
            CheckText(skill);
            if (skill.Valid)
                CheckListed(skill);
        }

        foreach (var skill in Tables.TbSkill.DataList.Where(s => s.Valid).Skip(21))
            Expect(false, skill, "only 21 skills can be listed");
    }

    void CheckText(CfgSkill skill)
    {
        var countsFirings = skill.Type is SkillType.MagicCoin or SkillType.EggThrow or SkillType.LightningStrikes or SkillType.SummonHydra or SkillType.GoblinTroops
            or SkillType.MeteorSwarm or SkillType.BatBombardier or SkillType.Pyrokinesis or SkillType.BirdStrike;
        var figures = skill.Type is SkillType.Battlesphere or SkillType.SummonEvilSpirit ? 3 : countsFirings || skill.Type is SkillType.Rage or SkillType.Shield ? 2 : 1;
        Expect(LastPlaceholder(skill.Des) < figures, skill, $"text {skill.Des} wants more than the {figures} figures of a {skill.Type}");
        // Skills of relics borrow the text, and nobody reads it there.
        Expect(skill.Type != SkillType.Shield && (!skill.Valid || !countsFirings) || skill.EffectSpeed > 0, skill, "its text counts firings, so EffectSpeed must be above 0");
    }

    void CheckListed(CfgSkill skill)
    {
        Expect((int)skill.Type <= 21, skill, $"{skill.Type} is no skill of the skills window");
        Expect(skill.StrategyType != SkillStrategy.None, skill, "needs a strategy");
        Expect(Tables.TbSkillStrategy.DataList.Count == 0 || Tables.TbSkillStrategy.GetOrDefault(skill.StrategyType) is not null, skill, $"strategy {skill.StrategyType} has no row");
    }
}
