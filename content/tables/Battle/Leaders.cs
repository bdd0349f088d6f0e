using Cfg;
using Cfg.Battle;

namespace Halvost.Content.Tables;

/// <summary>Leaders, their figures and their outfits.</summary>
sealed class Leaders : ITableSource
{
    public void AddTo(TableRows rows)
    {
        Add(rows, Ids.Leaders.Rowan, Quality.C, 0, Ids.Bullets.LeaderSlash, StatsType.ATK,
            Ratio(StatsType.ATK, 500), Ratio(StatsType.HP, 1000), Plain(StatsType.CHC, 500), Ratio(StatsType.ATK, 1500), Plain(StatsType.CHD, 2000));
        Add(rows, Ids.Leaders.Mira, Quality.B, 1200, Ids.Bullets.LeaderMagic, StatsType.ATK,
            Plain(StatsType.SD, 1500), Ratio(StatsType.ATK, 1000), Plain(StatsType.SkillTime, 1000), Ratio(StatsType.ATK, 2000), Plain(StatsType.SD, 3000));
        Add(rows, Ids.Leaders.Juno, Quality.A, 0, Ids.Bullets.LeaderArrow, StatsType.ATK,
            Ratio(StatsType.ASPD, 1000), Plain(StatsType.DS, 1500), Ratio(StatsType.ATK, 2000), Plain(StatsType.CHC, 1000), Plain(StatsType.TS, 1000));
        Add(rows, Ids.Leaders.Iris, Quality.A, 3600, Ids.Bullets.LeaderMagic, StatsType.HP,
            Plain(StatsType.SkillTime, 1000), Ratio(StatsType.HPR, 3000), Plain(StatsType.SD, 2500), Ratio(StatsType.HP, 2500), Plain(StatsType.SkillTime, 2000));
        Add(rows, Ids.Leaders.Bram, Quality.S, 0, Ids.Bullets.LeaderSlash, StatsType.HP,
            Ratio(StatsType.HP, 2000), Plain(StatsType.DR, 800), Ratio(StatsType.ATK, 2000), Plain(StatsType.DRBoss, 1500), Ratio(StatsType.HP, 5000));
        Add(rows, Ids.Leaders.Sable, Quality.SS, 0, Ids.Bullets.LeaderSlash, StatsType.ATK,
            Plain(StatsType.CG, 2000), Plain(StatsType.CHC, 1500), Ratio(StatsType.ATK, 4000), Plain(StatsType.ADBoss, 3000), Plain(StatsType.CHD, 6000));
    }

    /// <param name="gems">Price in gems; 0 when they do not buy him.</param>
    static void Add(TableRows rows, int id, Quality quality, int gems, int bullet, StatsType star, params List<StatsAdd> effects)
    {
        string figure = $"figure/leader-{id}";
        rows.Add(new CfgUnitStyle
        {
            Id = Ids.Styles.Leader(id),
            Name = TextIds.NameOf(PropsType.Leader, id),
            Bullet = bullet,
            ShootPos = new(50, 60),
            Height = 150,
            ShadowSize = new(100, 28),
            Scale = 1,
            ResPath = figure,
            HittedEffPos = new(0, 60),
            HittedEffPath = "effect/hit",
            DeathEffPath = "effect/death",
        });
        rows.Add(new CfgLeader
        {
            Id = id,
            UnlockGem = gems,
            Quality = quality,
            Effects = effects,
            // The level read is the number of stars: without any, this gives 0.
            StarStats = new() { Type = star, IsRatio = true, Value = new() { Base = 1000, Delta = 1000, Grade = 1 } },
            Skill = 0,
            Skins = [Ids.Leaders.Skin(id, 1), Ids.Leaders.Skin(id, 2)],
            UnitStyleId = Ids.Styles.Leader(id),
            Name = TextIds.NameOf(PropsType.Leader, id),
            IconPath = $"head/{id}",
            GrayIconPath = $"head/{id}@gray",
        });
        for (int number = 1; number <= 2; number++)
            rows.Add(new CfgLeaderSkin
            {
                Id = Ids.Leaders.Skin(id, number),
                LeaderId = id,
                Quality = quality + (number == 1 ? 0 : quality < Quality.SS ? 1 : 0),
                ShardsId = number == 1 ? Ids.Props.LeaderSkinShards : 0,
                ShardsNum = number == 1 ? 50 : 0,
                Effects = number == 1 ? [Ratio(StatsType.HP, 500)] : [Ratio(StatsType.ATK, 1000), Ratio(StatsType.HP, 1000)],
                Skill = 0,
                Name = TextIds.NameOf(PropsType.LeaderSkin, Ids.Leaders.Skin(id, number)),
                SkinName = $"skin-{number}",
                IconPath = $"head/{id}",
            });
    }

    static StatsAdd Ratio(StatsType type, int value) => new() { Type = type, Value = value, IsRatio = true };

    /// <summary>For stats that are ratios themselves.</summary>
    static StatsAdd Plain(StatsType type, int value) => new() { Type = type, Value = value };
}
