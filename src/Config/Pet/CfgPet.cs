using Cfg.Strategy;

namespace Cfg.Pet;

/// <summary>A pet.</summary>
[Table]
public sealed partial record CfgPet : TableRecordBase, IMember
{
    public int Id { get; init; }
    public bool Valid { get; init; }
    public RarityType Rarity { get; init; }
    public PetTag Tag { get; init; }
    public int TagNum { get; init; }
    public GradeValue OwnedEffect { get; init; } = new();
    /// <summary>Share of the leader's attack, in ten-thousandths.</summary>
    public GradeValue AttackValue { get; init; } = new();
    /// <summary>ASPD, AR and HR; the rest is the leader's.</summary>
    public List<StatsValue> Stats { get; init; } = [];
    [IdOf(typeof(CfgUnitStyle))] public int UnitStyleId { get; init; }
    [Text] public int Name { get; init; }
    [Asset] public string IconPath { get; init; } = "";

    int IMember.Family => (int)Tag;
    int IMember.Points => TagNum;
}
