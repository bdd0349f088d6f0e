namespace Cfg.Battle;

/// <summary>A leader: the figure that the player fights with.</summary>
[Table]
public sealed partial record CfgLeader : TableRecordBase
{
    public int Id { get; init; }
    /// <summary>0 when gems do not buy it.</summary>
    public int UnlockGem { get; init; }
    public Quality Quality { get; init; }
    /// <summary>Each begins at its level in TbCommon.LeaderEffectUnlockLevels.</summary>
    public List<StatsAdd> Effects { get; init; } = [];
    /// <summary>Read at the number of stars: Base = Delta / Grade makes no star give nothing.</summary>
    public StatsAddGrade StarStats { get; init; } = new();
    [IdOf(typeof(CfgSkill))] public int Skill { get; init; }
    [IdOf(typeof(CfgLeaderSkin))] public List<int> Skins { get; init; } = [];
    [IdOf(typeof(CfgUnitStyle))] public int UnitStyleId { get; init; }
    [Text] public int Name { get; init; }
    [Asset] public string IconPath { get; init; } = "";
    [Asset] public string GrayIconPath { get; init; } = "";
}
