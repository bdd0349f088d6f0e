/*
 * Fits pets into the shared Loadout by giving it their data, tables, upgrade cost and requests;
 * DataMgr reaches it through Pets.
 */
using Cfg.Strategy;

namespace Halvost.Game;

sealed class PetLoadout() : Loadout(PropsType.Pet, StatsSystem.Pets)
{
    /// <summary>
    /// Looked up at each use, so nothing here holds on to an old PetData.
    /// </summary>
    static Buf.PetData Data => PetService.Inst.PetData;

    public override MapField<int, int> Levels => Data.PetsLevel;
    public override RepeatedField<int> Using => Data.UsingPetIds;
    public override int OpenSlots => Data.PetSiteCount;

    protected override IEnumerable<IMember> All => TableMgr.Tables.TbPet.DataList;
    public override IMember Member(int id) => TableMgr.Tables.TbPet.Get(id);
    public override IEnumerable<IFamily> Families => TableMgr.Tables.TbPetStrategy.DataList;
    /// <summary>
    /// The points are read from DataMgr's shared map only when the result is enumerated. Go through
    /// it before GetPetsStrategy is called again, as that fills the same map anew.
    /// </summary>
    public override IEnumerable<(IFamily Family, int Points)> FamiliesOf(IEnumerable<int> members) =>
        DataMgr.Inst.GetPetsStrategy(members).Select(found => ((IFamily)TableMgr.Tables.TbPetStrategy.Get(found.Key), found.Value));

    protected override int CostOf(CfgShardsUpgrade step) => step.PetCost;
    /// <summary>
    /// Passes on only whether the server agreed.
    /// </summary>
    protected override async Task<bool> Ask(IReadOnlyList<int> slots) => (await PetService.Inst.RequestUsingPetUpdate(slots)).Ok;
    protected override void Announce(int slot, int id) => UsingPetChangeEvent.SendEventMessage(slot, id);
    public override Task Upgrade(int id) => PetService.Inst.RequestPetUpgrade(id);
}
