namespace Halvost.Game;

/// <summary>The merge board was set anew from the server's.</summary>
public sealed record CombineStageSyncEvent : Signal<CombineStageSyncEvent>;

public sealed record CombineCurEquipmentChangeEvent(EquipmentType CurType) : IEventMessage
{
    public static void SendEventMessage(EquipmentType curType) => Events.Send(new CombineCurEquipmentChangeEvent(curType));
}

/// <summary>Asks to buy a piece of the type onto the board.</summary>
public sealed record CombineBuyEquipmentEvent(EquipmentType Type, bool CheckNewLevel) : IEventMessage
{
    public static void SendEventMessage(EquipmentType type, bool checkNewLevel = true) =>
        Events.Send(new CombineBuyEquipmentEvent(type, checkNewLevel));
}

/// <summary>Asks to wear the piece of that cell.</summary>
public sealed record CombineDrop2EquipmentEvent(EquipmentType Type, int GridIndex) : IEventMessage
{
    public static void SendEventMessage(EquipmentType type, int gridIndex) => Events.Send(new CombineDrop2EquipmentEvent(type, gridIndex));
}

/// <summary>Asks to merge or move a piece onto another cell.</summary>
public sealed record CombineDropEvent(EquipmentType Type, int DragginIndex, int TargetIndex, bool ChecKNewLevel) : IEventMessage
{
    public static void SendEventMessage(EquipmentType type, int dragginIndex, int targetIndex, bool checKNewLevel = true) =>
        Events.Send(new CombineDropEvent(type, dragginIndex, targetIndex, checKNewLevel));
}

public sealed record CombineUnlockGridEvent(EquipmentType Type, int Index) : IEventMessage
{
    public static void SendEventMessage(EquipmentType type, int index) => Events.Send(new CombineUnlockGridEvent(type, index));
}

/// <summary>Asks to wear the piece of that cell if it is the better one.</summary>
public sealed record TryAutoUsingEquipment(EquipmentType Type, int Index) : IEventMessage
{
    public static void SendEventMessage(EquipmentType type, int index) => Events.Send(new TryAutoUsingEquipment(type, index));
}

public sealed record CombineChestExpUpdateEvent(EquipmentType Type, int Level, int Exp, bool IsUpgraded) : IEventMessage
{
    public static void SendEventMessage(EquipmentType type, int level, int exp, bool isUpgraded) =>
        Events.Send(new CombineChestExpUpdateEvent(type, level, exp, isUpgraded));
}

public sealed record CombineEquipmentUpdateEvent(EquipmentType Type, int Level, int Index) : IEventMessage
{
    public static void SendEventMessage(EquipmentType type, int level, int index) => Events.Send(new CombineEquipmentUpdateEvent(type, level, index));
}

public sealed record CombineSuccussEvent(EquipmentType Type) : IEventMessage
{
    public static void SendEventMessage(EquipmentType type) => Events.Send(new CombineSuccussEvent(type));
}

public sealed record CombineGridMaxEquipmentUpdateEvent(EquipmentType Type, int Level) : IEventMessage
{
    public static void SendEventMessage(EquipmentType type, int level) => Events.Send(new CombineGridMaxEquipmentUpdateEvent(type, level));
}

public sealed record EquipmentEnhanceSelectEvent(EquipmentType Type, int Pos) : IEventMessage
{
    public static void SendEventMessage(EquipmentType type, int pos) => Events.Send(new EquipmentEnhanceSelectEvent(type, pos));
}

/// <summary>One or two cells changed; a cell is its list index, the new level and what happened.</summary>
public sealed record CombineGridUpdateEvent(
    EquipmentType Type,
    (int Index, int Level, CombineGridUpdateEvent.UpdateType Update) Grid1,
    (int Index, int Level, CombineGridUpdateEvent.UpdateType Update) Grid2) : IEventMessage
{
    public enum UpdateType { Refresh, Buy, Combine }

    public static void SendEventMessage(EquipmentType type, (int Index, int Level, UpdateType Update) grid1) =>
        SendEventMessage(type, grid1, (-1, 0, UpdateType.Refresh));

    public static void SendEventMessage(
        EquipmentType type, (int Index, int Level, UpdateType Update) grid1, (int Index, int Level, UpdateType Update) grid2) =>
        Events.Send(new CombineGridUpdateEvent(type, grid1, grid2));
}

/// <summary>Shows a piece of a new level and offers to wear it.</summary>
public sealed record CombineNewLevelEvent(EquipmentType Type, int Index, int Level) : IEventMessage
{
    public static void SendEventMessage(EquipmentType type, int index, int level) => Events.Send(new CombineNewLevelEvent(type, index, level));
}
