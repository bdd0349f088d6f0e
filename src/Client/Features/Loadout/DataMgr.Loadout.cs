using System.Text;

namespace Halvost.Game;

public sealed partial class DataMgr
{
    /// <summary>What one tier of a strategy gives, in words.</summary>
    /// <param name="addFront">Begins with the tier's number.</param>
    public string GetSkillStrategyEffectDesc(int level, IEnumerable<StatsAdd> effects, bool addFront)
    {
        var text = new StringBuilder(addFront ? $"({level})" : "");
        foreach (var effect in effects)
        {
            if (TableMgr.Tables.TbStats.GetOrDefault(effect.Type) is not { } stat) continue;
            if (text.Length > 0 && text[^1] != ')') text.Append("  ");
            text.Append(L10nHelper.GetLanguage(stat.Name)).Append(" +")
                .Append(effect.IsRatio || stat.IsRatio ? BigIntegerFormatter.AAFormatPercent(effect.Value) + "%" : StatsValueFormatter.Format(effect.Type, effect.Value));
        }
        return text.ToString();
    }
}
