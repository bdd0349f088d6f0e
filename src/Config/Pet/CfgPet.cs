using Cfg.Battle;

namespace Cfg.Pet;

[Table]
public sealed partial record CfgPet : TableRecordBase
{
    public int Id { get; init; }
    public bool Valid { get; init; }
    public RarityType Rarity { get; init; }
    public PetTag Tag { get; init; }
    public int TagNum { get; init; }
    public GradeValue OwnedEffect { get; init; } = new();
    public GradeValue AttackValue { get; init; } = new();
    public List<StatsValue> Stats { get; init; } = [];
    [IdOf(typeof(CfgUnitStyle))] public int UnitStyleId { get; init; }
    [Text] public int Name { get; init; }
    [Asset] public string IconPath { get; init; } = "";
}
