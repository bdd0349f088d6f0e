namespace Cfg.Trait;

public sealed partial class TbTraitRoll
{
    public int GetLevel(int exp)
    {
        LevelWalk.Find(DataList, row => row.Exp, exp, out var at, out _);
        return at?.Id ?? 1;
    }
}
