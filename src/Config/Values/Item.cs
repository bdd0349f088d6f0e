using System.Numerics;
using Cfg.Global;

namespace Cfg;

[Value]
public sealed partial record Item : TableRecordBase
{
    [IdOf(typeof(CfgProps))] public int Id { get; init; }
    public BigInteger Num { get; init; }
}
