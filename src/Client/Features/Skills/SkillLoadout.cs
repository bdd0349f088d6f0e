using Cfg.Strategy;

namespace Halvost.Game;

sealed class SkillLoadout() : Loadout(PropsType.Skill, StatsSystem.Skills)
{
    static Buf.SkillData Data => SkillService.Inst.SkillData;

    public override MapField<int, int> Levels => Data.SkillsLevel;
    public override RepeatedField<int> Using => Data.UsingSkillIds;
    public override int OpenSlots => Data.SkillSiteCount;

    protected override IEnumerable<IMember> All => TableMgr.Tables.TbSkill.DataList;
    public override IMember Member(int id) => TableMgr.Tables.TbSkill.Get(id);
    public override IEnumerable<IFamily> Families => TableMgr.Tables.TbSkillStrategy.DataList;
    public override IEnumerable<(IFamily Family, int Points)> FamiliesOf(IEnumerable<int> members) =>
        DataMgr.Inst.GetSkillsStrategy(members).Select(found => ((IFamily)TableMgr.Tables.TbSkillStrategy.Get(found.Key), found.Value));

    protected override int CostOf(CfgShardsUpgrade step) => step.SkillCost;
    protected override async Task<bool> Ask(IReadOnlyList<int> slots) => (await SkillService.Inst.RequestUsingSkillUpdate(slots)).Ok;
    protected override void Announce(int slot, int id) => UsingSkillChangeEvent.SendEventMessage(slot, id);
    public override Task Upgrade(int id) => SkillService.Inst.RequestSkillUpgrade(id);
}
