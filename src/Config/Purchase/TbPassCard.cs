namespace Cfg.Purchase;

public sealed partial class TbPassCard
{
    /// <summary>Here a row tells what leads to its own level, so the first asks for nothing.</summary>
    public int GetLevel(int exp)
    {
        var level = 1;
        foreach (var row in DataList)
        {
            exp -= row.Exp;
            if (exp < 0)
                break;
            level = row.Level;
        }

        return level;
    }
}
