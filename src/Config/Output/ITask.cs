namespace Cfg.Output;

/// <summary>A task whose words are made from what it asks for.</summary>
public interface ITask
{
    TaskActionType TaskActionType { get; }
    /// <summary>Of a stage or a dungeon the one to reach.</summary>
    int NumRequire { get; }
    EquipmentType EquipmentType { get; }
    PropsType PropsType { get; }
    StageType StageType { get; }
}
