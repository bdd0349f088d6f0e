namespace Cfg;

/// <summary>So many of an item, perhaps.</summary>
[Value]
public sealed partial record Drops : TableRecordBase
{
    [IdOf(typeof(CfgProps))] public int DropsId { get; init; }
    public BigInteger Num { get; init; }
    /// <summary>In ten-thousandths.</summary>
    public int Possibility { get; init; }

    /// <summary>Throws when there is no such item.</summary>
    public CfgProps CfgProps => TableMgr.Tables.TbProps.Get(DropsId);
}
