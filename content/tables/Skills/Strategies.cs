using System.Runtime.CompilerServices;
using Cfg.Pet;
using Cfg.Strategy;

namespace Halvost.Content.Tables;

/// <summary>Families of skills and pets: the more of one are in use, the more of its steps count.</summary>
sealed class Strategies : ITableSource
{
    /// <summary>A bonus, or a relic for the fight, which needs a text.</summary>
    readonly record struct Step(List<StatsAdd> Bonus, int Relic = 0)
    {
        public int Text => Relic == 0 ? 0 : TextIds.RelicDesc(Relic);
    }

    public int Order => 1;

    public void AddTo(TableRows rows)
    {
        Skill(rows, SkillStrategy.Nature, [Ratio(StatsType.HP, 500), Ratio(StatsType.HPR, 2000), Plain(StatsType.SD, 1500)]);
        Skill(rows, SkillStrategy.Thunder, [Plain(StatsType.SD, 500), Plain(StatsType.CHC, 500), Plain(StatsType.SD, 1500), Casts(RelicType.StrategyThunder4)]);
        Skill(rows, SkillStrategy.Projection, [Ratio(StatsType.ASPD, 400), Plain(StatsType.DS, 1000), Ratio(StatsType.ATK, 1200)]);
        Skill(rows, SkillStrategy.Summon, [Plain(StatsType.ATKPet, 800), Plain(StatsType.ASPDPet, 1000), Plain(StatsType.SD, 1500), Plain(StatsType.ATKPet, 3000)]);
        Skill(rows, SkillStrategy.Soul, [Ratio(StatsType.ATK, 500), Plain(StatsType.CHD, 2000), Plain(StatsType.SkillTime, 1000), Plain(StatsType.FD, 1000)]);
        Skill(rows, SkillStrategy.Fire, [Plain(StatsType.SD, 800), Plain(StatsType.ADNorm, 1200), Plain(StatsType.SD, 2000), Plain(StatsType.ADBoss, 2500)]);

        Pet(rows, Ids.Pets.Slime, [Plain(StatsType.ATKPet, 800), Ratio(StatsType.HP, 1000), Plain(StatsType.DR, 500)]);
        Pet(rows, Ids.Pets.Dryad, [Ratio(StatsType.HPR, 2000), Ratio(StatsType.HP, 1000), Casts(RelicType.StrategyDryad3), Casts(RelicType.StrategyDryad4)]);
        Pet(rows, Ids.Pets.Golem, [Ratio(StatsType.HP, 800), Plain(StatsType.DR, 600)]);
        Pet(rows, Ids.Pets.Bird, [Ratio(StatsType.ASPD, 400), Plain(StatsType.ASPDPet, 1500)]);
        Pet(rows, Ids.Pets.Bat, [Plain(StatsType.CHC, 300), Plain(StatsType.CHD, 2000)]);
        Pet(rows, Ids.Pets.Boar, [Plain(StatsType.ADNorm, 800), Ratio(StatsType.ATK, 1000)]);
        Pet(rows, Ids.Pets.DragonEgg, [Plain(StatsType.CG, 1000), Plain(StatsType.SkillTime, 800)]);
        Pet(rows, Ids.Pets.Wolf, [Plain(StatsType.ATKPet, 1000), Plain(StatsType.CHC, 500), Casts(RelicType.StrategyWolf3), Plain(StatsType.ATKPet, 4000)]);
        Pet(rows, Ids.Pets.Dragon, [Ratio(StatsType.ATK, 1000), Plain(StatsType.ADBoss, 1500), Plain(StatsType.CHD, 4000), Casts(RelicType.StrategyDragon4)]);
        Pet(rows, Ids.Pets.Ghost, [Plain(StatsType.EVA, 300), Plain(StatsType.SD, 1000), Plain(StatsType.SkillTime, 1200)]);
        Pet(rows, Ids.Pets.WingedHorse, [Ratio(StatsType.ASPD, 600), Ratio(StatsType.ATK, 1200), Plain(StatsType.DS, 2000)]);
        Pet(rows, Ids.Pets.WheelBeast, [Plain(StatsType.CG, 1500), Plain(StatsType.ASPDPet, 1500), Plain(StatsType.ATKPet, 2500), Plain(StatsType.FD, 1200)]);

        AddLineUps(rows);
    }

    static void Skill(TableRows rows, SkillStrategy type, Step[] steps, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) => rows.Add(new CfgSkillStrategy(file, line)
    {
        Type = type,
        Skills = [.. Skills.Collected().Where(s => s.StrategyType == type).Select(s => s.Id)],
        Relic = [.. steps.Select(s => s.Relic)],
        Effects = [.. steps.Select(s => s.Bonus)],
        EffectDes = [.. steps.Select(s => s.Text)],
        Name = TextIds.SkillFamilyName(type),
        Des = TextIds.SkillFamilyDesc(type),
        IconPath = $"skill/family-{type}".ToLowerInvariant(),
    });

    static void Pet(TableRows rows, int family, Step[] steps, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
    {
        var tag = Pets.Families.First(f => f.First == family).Tag;
        var pets = rows.Of(CfgPet.TableFile).Cast<CfgPet>().Where(p => p.Tag == tag).ToList();
        rows.Add(new CfgPetStrategy(file, line)
        {
            Type = tag,
            Pets = [.. pets.Select(p => p.Id)],
            Relic = [.. steps.Select(s => s.Relic)],
            Effects = [.. steps.Select(s => s.Bonus)],
            EffectDes = [.. steps.Select(s => s.Text)],
            // The number of a tag is the text of its name.
            Name = (int)tag,
            Des = TextIds.PetFamilyDesc(tag),
            IconPath = pets[0].IconPath.Replace("/", "/sign-", StringComparison.Ordinal),
        });
    }

    /// <summary>Advice for the four pages of the window, from the first day to the last.</summary>
    static void AddLineUps(TableRows rows)
    {
        LineUp(0, [SkillType.EggThrow, SkillType.SlimyPress, SkillType.LightningStrikes, SkillType.Battlesphere], [Ids.Pets.Slime + 1, Ids.Pets.Slime + 2, Ids.Pets.Bird + 1, Ids.Pets.Bird + 2], 2);
        LineUp(0, [SkillType.MagicCoin, SkillType.BirdStrike, SkillType.GoblinTroops, SkillType.Rage], [Ids.Pets.Bird + 1, Ids.Pets.Bird + 2, Ids.Pets.Boar + 1, Ids.Pets.Boar + 2], 4);
        LineUp(1, [SkillType.BirdStrike, SkillType.MagicCoin, SkillType.BatBombardier, SkillType.Pyrokinesis, SkillType.MeteorSwarm], [Ids.Pets.Bat + 1, Ids.Pets.Bat + 2, Ids.Pets.DragonEgg + 1, Ids.Pets.DragonEgg + 2], 6);
        LineUp(1, [SkillType.DetonativeSlime, SkillType.EggThrow, SkillType.SlimyPress, SkillType.GoblinTroops, SkillType.SummonHydra], [Ids.Pets.Slime + 1, Ids.Pets.Slime + 2, Ids.Pets.Slime + 3, Ids.Pets.Golem + 1, Ids.Pets.Golem + 2], 7);
        LineUp(2, [SkillType.Reaper, SkillType.Terrify, SkillType.Rage, SkillType.MeteorSwarm, SkillType.Pyrokinesis], [Ids.Pets.Dryad + 1, Ids.Pets.Dryad + 2, Ids.Pets.Dryad + 3, Ids.Pets.Ghost + 1, Ids.Pets.Ghost + 2], 8);
        LineUp(2, [SkillType.Blizzard, SkillType.LightningStrikes, SkillType.Battlesphere, SkillType.SummonHydra, SkillType.GoblinTroops], [Ids.Pets.Wolf + 1, Ids.Pets.Wolf + 2, Ids.Pets.Wolf + 3, Ids.Pets.Boar + 1, Ids.Pets.Boar + 2], 8);
        LineUp(3, [SkillType.DarkClouds, SkillType.Blizzard, SkillType.LightningStrikes, SkillType.SummonEvilSpirit, SkillType.SummonHydra], [Ids.Pets.Wolf + 1, Ids.Pets.Wolf + 2, Ids.Pets.Wolf + 3, Ids.Pets.WheelBeast + 1, Ids.Pets.WheelBeast + 2], 9);
        LineUp(3, [SkillType.LordofHell, SkillType.MeteorSwarm, SkillType.Pyrokinesis, SkillType.Reaper, SkillType.Terrify], [Ids.Pets.Dragon + 1, Ids.Pets.Dragon + 2, Ids.Pets.Dragon + 3, Ids.Pets.WingedHorse + 1, Ids.Pets.WingedHorse + 2], 10);

        void LineUp(int page, SkillType[] skills, List<int> pets, int gear, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0)
        {
            var id = rows.Of(CfgStrategyRecommend.TableFile).Count + 1;
            rows.Add(new CfgStrategyRecommend(file, line)
            {
                Id = id,
                Page = page,
                SkillRec = [.. skills.Select(Ids.Skills.Of)],
                PetRec = pets,
                MWRec = gear,
                MARec = gear,
                Name = TextIds.LineUpName(id),
                Des = TextIds.LineUpDesc(id),
            });
        }
    }

    static Step Ratio(StatsType type, int value) => new([new() { Type = type, Value = value, IsRatio = true }]);

    /// <summary>For stats that are ratios themselves.</summary>
    static Step Plain(StatsType type, int value) => new([new() { Type = type, Value = value }]);

    static Step Casts(RelicType type) => new([], Ids.Relic(type));
}
