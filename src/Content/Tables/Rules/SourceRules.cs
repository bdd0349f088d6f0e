using System.Reflection;

namespace Halvost.Content.Tables;

/// <summary>Every currency, ticket, key and tool must come from somewhere: a reward, a drop or a pack of any table.</summary>
sealed class SourceRules : TableRules
{
    readonly HashSet<int> found = [];

    /// <summary>These come with something else: a level, a sale, a roll. Or they are no more than a picture, or not sold any more.</summary>
    static bool ComesByItself(PropsType type) => type is
        PropsType.CP or PropsType.PP or PropsType.MarketCoin or PropsType.FlowerUncommonExp or PropsType.FlowerEpicExp or PropsType.FlowerMythicExp or PropsType.Scissors or
        PropsType.TraitCoin or PropsType.CopperMine or PropsType.SliverMine or PropsType.GoldMine or PropsType.MineChest or PropsType.AutoMergeKey or PropsType.Gear or
        PropsType.RemoveAd365 or PropsType.AutoBlessing or PropsType.Cash;

    protected override void Check()
    {
        foreach (var table in Tables.All)
        {
            foreach (var row in table.Rows)
                Look(row);
        }

        foreach (var item in Tables.TbProps.DataList.Where(i => i.Index == 0))
            Expect(found.Contains(item.Id) || ComesByItself(item.Type), item, "nobody can ever get it");
    }

    void Look(TableRecordBase record)
    {
        if (record is Item { Num.IsZero: false } reward)
            found.Add(reward.Id);
        else if (record is Drops { Num.IsZero: false } drop)
            found.Add(drop.DropsId);
        foreach (var field in TableCheck.Fields(record.GetType()))
        {
            // Prices are spelled like rewards.
            if (field.Name.Contains("Price", StringComparison.Ordinal) || field.Name.Contains("Cost", StringComparison.Ordinal) || IsPlain(field))
                continue;
            foreach (var inner in TableCheck.Parts(field.GetValue(record)!).OfType<TableRecordBase>())
                Look(inner);
        }
    }

    static bool IsPlain(PropertyInfo field) => field.PropertyType.IsPrimitive || field.PropertyType.IsEnum || field.PropertyType == typeof(string);
}
