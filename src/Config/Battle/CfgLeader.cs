namespace Cfg.Battle;

[Table]
public sealed partial record CfgLeader : TableRecordBase
{
    public int Id { get; init; }
    public int UnlockGem { get; init; }
    public Quality Quality { get; init; }
    public List<StatsAdd> Effects { get; init; } = [];
    public StatsAddGrade StarStats { get; init; } = new();
    [IdOf(typeof(CfgSkill))] public int Skill { get; init; }
    [IdOf(typeof(CfgLeaderSkin))] public List<int> Skins { get; init; } = [];
    [IdOf(typeof(CfgUnitStyle))] public int UnitStyleId { get; init; }
    [Text] public int Name { get; init; }
    [Asset] public string IconPath { get; init; } = "";
    [Asset] public string GrayIconPath { get; init; } = "";
}
