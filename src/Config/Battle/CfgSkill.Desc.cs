namespace Cfg.Battle;

public sealed partial record CfgSkill
{
    /// <summary>The description with the figures of a level filled in; which ones depends on the skill.</summary>
    public string GetSkillDesc(int level)
    {
        var format = TableMgr.GetLanguage(Des) ?? "";
        float value = EffectValue.GetValue(level);
        var percent = (value / 100).ToString("0.##", CultureInfo.InvariantCulture) + "%";
        return Type switch
        {
            < SkillType.Battlesphere or > SkillType.HellSoldier => throw new ArgumentOutOfRangeException(nameof(Type), Type, "skill without a description"),
            SkillType.Battlesphere => Fill(format, percent, Duration, EffectSpeed),
            SkillType.SummonEvilSpirit => Fill(format, percent, EffectSpeed, Duration),
            SkillType.Rage => Fill(format, (value / 10000).ToString("0.0", CultureInfo.InvariantCulture), Duration),
            // Armour lasts twice as long as its row says, and the first points come with the first firing.
            SkillType.Shield => Fill(format, percent, 2 * Duration - 1 / EffectSpeed),
            SkillType.IrradiatingComet or SkillType.WarriorBreaker => format,
            SkillType.MagicCoin or SkillType.EggThrow or SkillType.LightningStrikes or SkillType.SummonHydra or SkillType.GoblinTroops
                or SkillType.MeteorSwarm or SkillType.BatBombardier or SkillType.Pyrokinesis or SkillType.BirdStrike
                => Fill(format, (int)MathF.Floor(Duration * EffectSpeed), percent),
            _ => Fill(format, percent),
        };
    }

    static string Fill(string format, params object[] figures) => string.Format(CultureInfo.InvariantCulture, format, figures);
}
