using Cfg.Equipment;

namespace Halvost.Tests.Data;

/// <summary>Tables just large enough to play with, all services, and a player who can log in again and again.</summary>
sealed class SmallWorld
{
    public const int Gold = 1, Gem = 2, Skill = 71;

    public readonly List<string> Errors = [];
    public readonly List<IEventMessage> Heard = [];
    readonly EventGroup group = new();

    public SmallWorld(TableRows? tables = null)
    {
        GameEngine.Reset();
        TableMgr.Use((tables ?? Board()).ToTables());
        Log.MessageReceived += (text, _, level) =>
        {
            if (level >= LogLevel.Error) Errors.Add(text);
        };
        SingletonRegistry.Create<LocalDataMgr>();
        SingletonRegistry.Create<TimeMgr>();
        SingletonRegistry.Create<NetworkMgr>();
        ServicesMgr.CreateServices();
    }

    public DataMgr Store => DataMgr.Inst;

    public SmallWorld Hear<T>() where T : class, IEventMessage
    {
        group.AddListener<T>(e => Heard.Add(e));
        return this;
    }

    public static S2CServerLogin Player(int uid = 7) => new()
    {
        PlayerData = new() { BaseData = new() { PlayerUid = uid, NickName = "Ada" }, ServerData = new(), GuideData = new() },
        PropsData = new() { Props = { [Gold] = "30", [Gem] = "10" } },
        StageData = new() { CurMainStageId = 1 },
        CombineData = new() { Chests = { [0] = new() { Level = 3, Exp = 9 } }, Packets = { [0] = new() { Cells = { 2, 0, 3, -1 }, UsingIndex = 0 } } },
    };

    /// <summary>Chest prices of 1, ten experience a level, five an opening, pieces up to level 9.</summary>
    public static TableRows Board(int top = 9) => Items()
        .Add(Enumerable.Range(1, top).Select(level => new CfgEquipment { Id = level, Type = EquipmentType.Weapon, Level = level, Stats = [new() { Type = StatsType.ATK, Value = level * 10 }] }))
        .Add(Enumerable.Range(1, 200).Select(level => new CfgEquipmentChestCost { Id = level, Type = EquipmentType.Weapon, Level = level, Cost = 1 }))
        .Add(Enumerable.Range(1, 200).Select(level => new CfgEquipmentChestUpgrade { Level = level, Exp = 10 }))
        .Add(Enumerable.Range(1, 20).Select(pos => new CfgEquipmentCombineGridUnlock { Id = pos, Type = EquipmentType.Weapon, Pos = pos, Cost = 7 }))
        .Add(new CfgCommon { EquipmentChestExp = 5 });

    public static TableRows Items() => new TableRows()
        .Add(new CfgProps { Id = Gold, Type = PropsType.Gold }, new CfgProps { Id = Gem, Type = PropsType.Gem }, new CfgProps { Id = Skill, Type = PropsType.Skill, Index = 5 })
        .Add(new CfgStats { StatsType = StatsType.ATK, Default = 100 }, new CfgStats { StatsType = StatsType.HP, Default = 500 }, new CfgStats { StatsType = StatsType.ASPD, Default = 10000 });
}
