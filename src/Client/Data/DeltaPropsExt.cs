namespace Halvost.Game;

/// <summary>Granted items as the server names them, turned into what the player sees.</summary>
public static partial class DeltaPropsExt
{
    /// <summary>Throws <see cref="FormatException"/> when the text is no whole number.</summary>
    public static BigInteger CovertBigInt(string text) => ExternalTypeUtil.NewFromCfgBigInt(text);

    /// <summary>Null, and a line in the log, for an item that the tables do not have.</summary>
    public static CfgProps? GetPropCfg(this DeltaProps deltaProps)
    {
        var row = TableMgr.Tables.TbProps.GetOrDefault(deltaProps.Id);
        if (row == null)
            Log.Error($"PropId = {deltaProps.Id} 不存在!");
        return row;
    }

    /// <summary>The rewards to show, in their order. One that cannot be shown does not hide the others.</summary>
    public static List<(CfgProps Props, BigInteger Num)> Drop2List(this IReadOnlyCollection<DeltaProps> list)
    {
        var rewards = new List<(CfgProps, BigInteger)>(list.Count);
        foreach (var entry in list)
        {
            if (entry.GetPropCfg() is not { } props)
                continue;
            if (ExternalTypeUtil.TryParse(entry.Num, out var num))
                rewards.Add((props, num));
            else
                Log.Error($"PropId = {entry.Id}: not a whole number: \"{entry.Num}\"");
        }

        return rewards;
    }
}
