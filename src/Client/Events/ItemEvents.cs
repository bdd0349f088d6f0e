namespace Halvost.Game;

/// <summary>Changes item counts by signed amounts.</summary>
public sealed record HandleDeltaEvent(IReadOnlyList<DeltaProps> Props) : IEventMessage
{
    public static void Send(IReadOnlyList<DeltaProps> props) => Events.Send(new HandleDeltaEvent(props));
}

/// <summary>Adds the amounts to the item counts.</summary>
public sealed record HandleDropsEvent(IReadOnlyList<DeltaProps> Props) : IEventMessage
{
    public static void Send(IReadOnlyList<DeltaProps> props) => Events.Send(new HandleDropsEvent(props));
}

/// <summary>Subtracts the amounts, given as positive numbers, from the item counts.</summary>
public sealed record HandleCostEvent(IReadOnlyList<DeltaProps> Props) : IEventMessage
{
    public static void Send(IReadOnlyList<DeltaProps> props) => Events.Send(new HandleCostEvent(props));
}

/// <summary>One item count changed; with IsMultiple a <see cref="MultiPropsNumUpdateEvent"/> follows after the last of the list.</summary>
public sealed record PropsNumUpdateEvent(CfgProps Cfg, BigInteger NewNum, BigInteger DeltaNum, bool IsMultiple) : IEventMessage
{
    public static void SendEventMessage(CfgProps cfg, BigInteger newNum, BigInteger deltaNum, bool isMultiple) =>
        Events.Send(new PropsNumUpdateEvent(cfg, newNum, deltaNum, isMultiple));
}

public sealed record MultiPropsNumUpdateEvent : Signal<MultiPropsNumUpdateEvent>;

/// <summary>Flies icons from a point of the screen to the item's bar.</summary>
public sealed record FloatItemEvent(PropsType Type, int Index, Vector2 ScreenPos, int ImgCount, BigInteger DropNum, bool TopShow) : IEventMessage
{
    public static void SendEventMessage(PropsType type, int index, Vector2 screenPos, int imgCount, BigInteger dropNum, bool topShow = false) =>
        Events.Send(new FloatItemEvent(type, index, screenPos, imgCount, dropNum, topShow));
}

public sealed record FloatPropNumEvent(
    PropsType Type, int Index, Vector2 ScreenPos, BigInteger DropNum, BigInteger AdditionNum, bool TopShow) : IEventMessage
{
    public static void SendEventMessage(
        PropsType type, int index, Vector2 screenPos, BigInteger dropNum, BigInteger additionNum, bool topShow = false) =>
        Events.Send(new FloatPropNumEvent(type, index, screenPos, dropNum, additionNum, topShow));
}

public sealed record FloatItemArriveEvent(PropsType Type, int Index, BigInteger DeltaNum) : IEventMessage
{
    public static void SendEventMessage(PropsType type, int index, BigInteger deltaNum) =>
        Events.Send(new FloatItemArriveEvent(type, index, deltaNum));
}

public sealed record FloatEquipmentEvent(EquipmentType Type, int Level, Vector3 StartPos, Action? OnOver) : IEventMessage
{
    public static void SendEventMessage(EquipmentType type, int level, Vector3 startPos, Action? onOver) =>
        Events.Send(new FloatEquipmentEvent(type, level, startPos, onOver));
}

/// <summary>The count that windows show for an item changed.</summary>
public sealed record UIResNumUpdateEvent(int Id, PropsType Type, BigInteger NewNum) : IEventMessage
{
    public static void SendEventMessage(int id, BigInteger newNum) =>
        Events.Send(new UIResNumUpdateEvent(id, TableMgr.Tables.TbProps.Get(id).Type, newNum));
}
