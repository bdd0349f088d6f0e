using Halvost.Content.Tables;
using Halvost.Tests.Content;
using Halvost.Tests.Net;

namespace Halvost.Tests.Data;

/// <summary>The game shows what the world counts with: every stat of every player, with the real tables.</summary>
public class SameStatsTests
{
    static void Compare(Online online)
    {
        var server = online.Player.Stats();
        foreach (var row in TableMgr.Tables.TbStats.DataList)
            Assert.Equal((row.StatsType, server.FinalValue(row.StatsType)), (row.StatsType, DataMgr.Inst.GetFinalStatsValue(row.StatsType)));
        Assert.Equal(server.FightPower(), DataMgr.Inst.GetFightPower());
    }

    [Fact]
    public void BothSidesWorkOutTheSameStats()
    {
        using var online = new Online(tables: new TableBuilder(TableRulesTests.content).Rows);
        online.Enter();
        Compare(online);
        var tables = TableMgr.Tables;
        var random = new Random(3);
        for (var round = 0; round < 10; round++)
        {
            var data = online.Player.Data;
            foreach (var item in tables.TbProps.DataList)
                if (item.Type is PropsType.Relic or PropsType.LeaderSkin && random.Next(3) == 0) data.PropsData.Props[item.Id] = item.Type == PropsType.Relic ? $"{random.Next(1, 60)}" : "1";
            void Own<T>(IDictionary<int, int> levels, IEnumerable<T> rows, Func<T, int> id)
            {
                foreach (var row in rows)
                    if (random.Next(3) == 0) levels[id(row)] = random.Next(1, 40);
            }
            Own(data.SkillData.SkillsLevel, tables.TbSkill.DataList, r => r.Id);
            Own(data.PetData.PetsLevel, tables.TbPet.DataList, r => r.Id);
            Own(data.MagicPropsData.WeaponsLevel, tables.TbWeapon.DataList, r => r.Id);
            Own(data.MagicPropsData.ArmorsLevel, tables.TbArmor.DataList, r => r.Id);
            Own(data.PictorialBookData.PictorialBookLevels, tables.TbPictorialBook.DataList, r => r.Id);
            Own(data.ReSearchData.ReSearchData_, tables.TbReSearch.DataList, r => r.Id);
            Own(data.MasteryData.MasteryLevel, tables.TbMastery.DataList, r => r.Id);
            foreach (var leader in tables.TbLeader.DataList)
                if (random.Next(2) == 0) data.RoleData.RolesDetail[leader.Id] = new() { Id = leader.Id, Level = random.Next(1, 60), Star = random.Next(4) };
            data.RoleData.UsingRoleId = data.RoleData.RolesDetail.Keys.ElementAt(random.Next(data.RoleData.RolesDetail.Count));
            data.MagicPropsData.UsingWeaponId = data.MagicPropsData.WeaponsLevel.Keys.LastOrDefault();
            data.MagicPropsData.UsingArmorId = data.MagicPropsData.ArmorsLevel.Keys.LastOrDefault();
            for (var i = 0; i < data.SkillData.UsingSkillIds.Count; i++) data.SkillData.UsingSkillIds[i] = data.SkillData.SkillsLevel.Keys.ElementAtOrDefault(i);
            for (var i = 0; i < data.PetData.UsingPetIds.Count; i++) data.PetData.UsingPetIds[i] = data.PetData.PetsLevel.Keys.ElementAtOrDefault(i);
            foreach (var type in tables.TbEquipmentEnhance.DataList)
                data.EquipmentEnhanceData.TypeEnhanceData[(int)type.EquipmentType] = new() { Levels = { type.UnlockLevels.Select(_ => random.Next(0, 30)) } };
            foreach (var system in Enum.GetValues<SystemUnLockType>())
                if (!data.SystemUnlockData.UnlockedSystems.Contains((int)system)) data.SystemUnlockData.UnlockedSystems.Add((int)system);
            data.BattleBlessingData.BuffData[(int)AdType.BattleBuffAtk] = new() { Time = (int)online.World.Clock.Now + 1000, TotalCnt = random.Next(50) };
            online.Until(ServicesMgr.Inst.RequestServerLogin(1));
            online.Step(2);
            Compare(online);
        }
        // Every badge was worked out too, ten times.
        Assert.Equal((0, 0), (Log.Count(LogLevel.Error), Log.Count(LogLevel.Exception)));
        Assert.NotEqual(0, DataMgr.Inst.GetStatSystemTotalAddition(StatsSystem.Skills, StatsType.ATK, isRatio: true));
    }
}
