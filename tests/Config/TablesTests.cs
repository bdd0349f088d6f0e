using System.Diagnostics;
using Cfg.Equipment;

namespace Halvost.Tests.Config;

public class TablesTests
{
    static Dictionary<string, byte[]> Files(TableRows rows) => Tables.Files.ToDictionary(t => t.File, t => rows.ToFile(t.File));

    static TableRows RandomRows(int seed, int count)
    {
        var random = new RandomRows(seed);
        var rows = new TableRows();
        var add = typeof(TableRows).GetMethod(nameof(TableRows.Add))!;
        foreach (var (_, type, isOneRow) in Tables.Files)
        {
            var list = Array.CreateInstance(type, isOneRow ? 1 : count);
            for (var i = 0; i < list.Length; i++)
                list.SetValue(random.Row(type, i + 1), i);
            add.MakeGenericMethod(type).Invoke(rows, [list]);
        }

        return rows;
    }

    [Fact]
    public void EveryFieldOfEveryTableComesBackAsItWasWritten()
    {
        var rows = RandomRows(seed: 1, count: 12);
        var files = Files(rows);
        var tables = new Tables(name => new TableByteReader(files[name]));
        foreach (var ((file, type, _), table) in Tables.Files.Zip(tables.All))
        {
            var written = rows.Of(file);
            Assert.Equal(written.Count, table.Rows.Count);
            Assert.All(written.Zip(table.Rows), pair => Assert.Equal(pair.First.ToString(), pair.Second.ToString()));
            // A field that the text leaves out would escape the comparison.
            Assert.All(Config.RandomRows.Fields(type), f => Assert.Contains($"{f.Name}:", written[0].ToString()));
        }
    }

    [Fact]
    public void ReferencesPointToRowsOrToNothing()
    {
        var tables = new TableRows()
            .Add(new CfgUnitStyle { Id = 1, Bullet = 7 }, new CfgUnitStyle { Id = 2 })
            .Add(new CfgBullet { Id = 7 })
            .Add(new CfgMainStage { Id = 1, BossModel = 3, Enemies = [new() { List = [3, 99] }] })
            .Add(new CfgEnemyModel { Id = 3, UnitStyle = 2 })
            .Add(new CfgShopItem { Id = 5 }, new CfgShopItem { Id = 7 })
            .Add(new CfgCommon { ShopGifts = [new() { Items = [5, 99, 7] }], NoticeUrl = "here" })
            .Add(new CfgDogAdvGuide { StageId = 1, ShopId = 8 })
            .ToTables();

        Assert.Same(tables.TbBullet[7], tables.TbUnitStyle[1].Bullet_Ref);
        Assert.Null(tables.TbUnitStyle[2].Bullet_Ref);
        var stage = tables.TbMainStage[1];
        Assert.Same(tables.TbUnitStyle[2], stage.BossModel_Ref!.UnitStyle_Ref);
        Assert.Equal([tables.TbEnemyModel[3], null], stage.Enemies[0].List_Ref);
        Assert.Equal([tables.TbShopItem[5], null, tables.TbShopItem[7]], tables.TbCommon.ShopGifts[0].Items_Ref);
        Assert.Same(stage, tables.TbDogAdvGuide[1].StageId_Ref);
        Assert.Null(tables.TbDogAdvGuide[1].ShopId_Ref);
        Assert.Equal("here", tables.TbCommon.NoticeUrl);
    }

    [Fact]
    public void RowsAreFoundByKeyAndKeepTheOrderOfTheFile()
    {
        var tables = new TableRows()
            .Add(new CfgProps { Id = 9 }, new CfgProps { Id = 2 }, new CfgProps { Id = 5 })
            .Add(new CfgAssignmentIcon { TaskActionType = TaskActionType.EquipmentLevel, Type2 = "Weapon", IconPath = "a" },
                new CfgAssignmentIcon { TaskActionType = TaskActionType.EquipmentLevel, Type2 = "weapon", IconPath = "b" },
                new CfgAssignmentIcon { TaskActionType = TaskActionType.Enemy, IconPath = "c" })
            .ToTables();
        Assert.Equal([9, 2, 5], tables.TbProps.DataList.Select(row => row.Id));
        Assert.Null(tables.TbProps.GetOrDefault(1));
        Assert.Contains("TbProps", Assert.Throws<KeyNotFoundException>(() => tables.TbProps[1]).Message);
        Assert.Null(tables.TbSkill.GetOrDefault(0));
        Assert.Equal("b", tables.TbAssignmentIcon.Get(TaskActionType.EquipmentLevel, "weapon")!.IconPath);
        Assert.Equal("c", tables.TbAssignmentIcon.Get(TaskActionType.Enemy, "")!.IconPath);
        Assert.Null(tables.TbAssignmentIcon.Get(TaskActionType.Enemy, "x"));
    }

    [Theory]
    [InlineData("global_tbprops", "02 01 01", "unexpected end")] // rows are missing
    [InlineData("global_tbprops", "7F 01", "127 elements")]
    [InlineData("global_tbcommon", "00", "table mode=one, but size != 1")]
    [InlineData("battle_tbrelicstage", "02", "table mode=one, but size != 1")]
    [InlineData("output_tbassignmentdiaryextra", "02 01010101 30 01010101 30", "key 1 stands twice", "row 1")]
    [InlineData("output_tbassignmentdiaryextra", "01 01010103 312E35", "\"1.5\"", "row 0")]
    [InlineData("flower_tbseed", null, "no such file")]
    public void AFailureNamesItsTable(string file, string? hex, params string[] expected)
    {
        var files = Files(RandomRows(seed: 2, count: 1));
        var error = Assert.Throws<TableLoadError>(() => new Tables(name => name != file
            ? new TableByteReader(files[name])
            : new TableByteReader(Convert.FromHexString(hex?.Replace(" ", "") ?? throw new KeyNotFoundException("no such file")))));
        Assert.Equal(file, error.FileName);
        Assert.All(expected.Append(file), part => Assert.Contains(part, error.Message));
    }

    [Fact]
    public void LoadingTakesLessThanATenthOfASecond()
    {
        // As many rows as the game has. The best of some times: neither the compiler's work nor a busy machine counts here.
        var files = Files(RandomRows(seed: 3, count: 40));
        var best = TimeSpan.MaxValue;
        for (var round = 0; round < 30 && best.TotalMilliseconds > 100; round++)
        {
            var start = Stopwatch.GetTimestamp();
            _ = new Tables(name => new TableByteReader(files[name]));
            best = TimeSpan.FromTicks(Math.Min(best.Ticks, Stopwatch.GetElapsedTime(start).Ticks));
        }
        Assert.InRange(best.TotalMilliseconds, 0, 100);
    }

    [Fact]
    public void RowsKnowWhereTheyWereWrittenAndAreCopiedWithTheirFields()
    {
        var row = new CfgEquipment { Id = 1, Level = 3, Type = EquipmentType.Ring };
        var copy = row with { Id = 2 };
        Assert.EndsWith("TablesTests.cs", copy.SourceFile);
        Assert.Equal((2, 3, EquipmentType.Ring), (copy.Id, copy.Level, copy.Type));
        Assert.NotEqual(row, row with { });
    }
}
