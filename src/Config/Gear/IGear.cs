namespace Cfg.Gear;

/// <summary>A magic weapon or armour.</summary>
public interface IGear : ICollectible
{
    /// <summary>What it adds to its owner who wears it.</summary>
    List<StatsAddGrade> EquippedEffects { get; }
    int SkillId { get; }
}
