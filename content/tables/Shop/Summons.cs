using static Cfg.RarityType;

namespace Halvost.Content.Tables;

/// <summary>Summons: the more of a kind, the better their odds.</summary>
sealed class Summons : ITableSource
{
    const int All = 1_000_000;

    /// <summary>Summons to the next level, then the best that can appear and the odds of all above the commonest, in millionths.</summary>
    static readonly (int Exp, int[] Odds)[] levels =
    [
        (40, [160_000, 12_000]),
        (120, [220_000, 30_000, 1500]),
        (300, [270_000, 55_000, 4000]),
        (700, [300_000, 85_000, 9000, 300]),
        (1500, [320_000, 120_000, 18_000, 1000]),
        (3000, [330_000, 155_000, 32_000, 2500, 100]),
        (6000, [330_000, 190_000, 50_000, 5000, 400]),
        (12_000, [320_000, 220_000, 70_000, 9000, 1000, 50]),
        (25_000, [310_000, 240_000, 90_000, 14_000, 2000, 150]),
        (0, [290_000, 260_000, 110_000, 20_000, 3500, 400]),
    ];

    public int Order => 1;

    public void AddTo(TableRows rows)
    {
        var colours = ((CfgCommon)rows.Of(CfgCommon.TableFile)[0]).RariyColors;
        for (var i = 0; i < levels.Length; i++)
        {
            var (exp, odds) = levels[i];
            var best = Common + odds.Length;
            var light = colours[best] * 255;
            rows.Add(new CfgShopSummon
            {
                Level = i + 1,
                Exp = exp,
                SummonPossibilities =
                [
                    new() { Rarity = Common, Possibility = All - odds.Sum() },
                    .. Enumerable.Range(0, Exotic - Common).Select(above => new SummonPossibility { Rarity = Uncommon + above, Possibility = odds.ElementAtOrDefault(above) }),
                ],
                ShowRarity = i < 3 ? Rare : i < 7 ? Epic : Legendary,
                ShowRarityEffect = best,
                RarityLight = $"#{(int)light.X:x2}{(int)light.Y:x2}{(int)light.Z:x2}",
                ShowSkillProp = Show(PropsType.Skill, 4),
                ShowPetProp = Show(PropsType.Pet, 6),
                ShowWeaponProp = Show(PropsType.Weapon, 3),
                ShowArmorProp = Show(PropsType.Armor, 3),
            });

            // The best that the level can bring.
            List<int> Show(PropsType type, int count) =>
                [.. rows.Of(CfgProps.TableFile).Cast<CfgProps>().Where(p => p.Type == type && p.Rarity <= best).OrderByDescending(p => p.Rarity).Take(count).Select(p => p.Id)];
        }
    }
}
