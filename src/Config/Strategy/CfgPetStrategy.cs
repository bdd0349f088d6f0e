using Cfg.Pet;
using Cfg.Relic;

namespace Cfg.Strategy;

[Table]
public sealed partial record CfgPetStrategy : TableRecordBase
{
    public PetTag Type { get; init; }
    [IdOf(typeof(CfgPet))] public List<int> Pets { get; init; } = [];
    [IdOf(typeof(CfgRelic))] public List<int> Relic { get; init; } = [];
    public List<List<StatsAdd>> Effects { get; init; } = [];
    [Text] public List<int> EffectDes { get; init; } = [];
    [Text] public int Name { get; init; }
    [Text] public int Des { get; init; }
    [Asset] public string IconPath { get; init; } = "";
}
