using System.Diagnostics;
using Buf;
using Cfg;
using Cfg.Battle;
using Cfg.Global;

namespace Halvost.App;

static class DataBench
{
    const int Changes = 10_000;

    /// <summary>Every change is announced to everyone who follows items. The budget is 100 ms.</summary>
    [Bench("10000 item changes")]
    static void ItemChanges()
    {
        GameEngine.Reset();
        var before = TableMgr.IsLoaded ? TableMgr.Tables : null;
        TableMgr.Use(new TableRows()
            .Add(Enumerable.Range(1, 400).Select(id => new CfgProps { Id = id, Type = id % 4 == 0 ? PropsType.Skill : PropsType.Gem, Index = id }))
            .Add(Enumerable.Range(1, 400).Select(id => new CfgSkill { Id = id }))
            .Add(Enum.GetValues<StatsType>().Select(type => new CfgStats { StatsType = type, Default = 100 }))
            .Add(new CfgCommon())
            .ToTables());
        SingletonRegistry.Create<LocalDataMgr>();
        SingletonRegistry.Create<TimeMgr>();
        SingletonRegistry.Create<NetworkMgr>();
        ServicesMgr.CreateServices();
        ServicesMgr.Inst.OnServerLoginSuccess(new() { PlayerData = new() { BaseData = new() { PlayerUid = 1 } } });

        DeltaProps[] list = [.. Enumerable.Range(0, 40).Select(i => new DeltaProps { Id = 1 + i * 9, Num = (i + 1).ToString(CultureInfo.InvariantCulture) })];
        var best = double.MaxValue;
        for (var round = 0; round < 30; round++)
        {
            var start = Stopwatch.GetTimestamp();
            for (var i = 0; i < Changes / list.Length; i++)
            {
                HandleDropsEvent.Send(list);
                GameEngine.Step(0);
            }
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        Bench.Print("10000 item changes", best, "ms");
        SingletonRegistry.DestroyAll();
        if (before is not null) TableMgr.Use(before);
    }
}
