namespace Cfg;

/// <summary>So many of an item.</summary>
[Value]
public sealed partial record Item : TableRecordBase
{
    const int HoursText = 601001;

    [IdOf(typeof(CfgProps))] public int Id { get; init; }
    public BigInteger Num { get; init; }

    /// <summary>Throws when there is no such item.</summary>
    public CfgProps CfgProps => TableMgr.Tables.TbProps.Get(Id);

    /// <summary>"x1,500", or for income put by "2" and the word for hours.</summary>
    public string GetNumStr() => CfgProps.Type == PropsType.IdleGold ? $"{Num}{TableMgr.GetLanguage(HoursText)}" : string.Create(CultureInfo.InvariantCulture, $"x{Num:N0}");
}
