namespace Halvost.Battle;

/// <summary>What a change of hit points came from. None is recovery, which has a log entry of its own.</summary>
public enum DeltaHpType { None, NormalAtk, Skill, Relic }

/// <summary>One change of hit points, from the attack to the log.</summary>
/// <param name="IsFinal">Chance and stats have had their say.</param>
/// <param name="DeltaHp">Below 0 for damage.</param>
/// <param name="TypeId">The skill or relic.</param>
public readonly record struct DeltaHpInfo(BigInteger DeltaHp, DeltaHpType Type = DeltaHpType.None, int TypeId = 0, bool IsFinal = false, bool IsCrit = false, bool IsAvoid = false);
