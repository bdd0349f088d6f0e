namespace Halvost.UI;

/// <summary>The kit's <c>Growth</c>: a value before and after, with its difference.</summary>
public interface IGrowthRow
{
    Node Root { get; }
    Image mImgIcon { get; }
    Text mTmpName { get; }
    Text mTmpOldValue { get; }
    Text mTmpValue { get; }
    Text mTmpDeltaValue { get; }
    Node mTransDeltaUp { get; }
    Node mTransDeltaDown { get; }
}

public sealed partial class GrowthRowComps : IGrowthRow;

public static class GrowthRows
{
    public static void Show(this IGrowthRow row, StatsType type, BigInteger was, BigInteger now)
    {
        var stat = TableMgr.Tables.TbStats.Get(type);
        var delta = now - was;
        row.Show(stat.Icon, L10nHelper.Text(stat.Name), StatsValueFormatter.Format(type, was), StatsValueFormatter.Format(type, now),
            StatsValueFormatter.Format(type, delta), delta.Sign);
    }

    /// <param name="sign">1 for better, -1 for worse, 0 for no difference, which is not shown.</param>
    public static void Show(this IGrowthRow row, string icon, string name, string was, string now, string difference, int sign)
    {
        row.Root.SetActive(true);
        SpriteLoadHelper.LoadSprite(row.mImgIcon, icon);
        (row.mTmpName.Value, row.mTmpOldValue.Value, row.mTmpValue.Value) = (name, was, now);
        row.mTmpDeltaValue.Value = (sign > 0 ? "+" : "") + difference;
        row.mTmpDeltaValue.Color = sign > 0 ? Palette.Moss : Palette.Brick;
        row.mTmpDeltaValue.Node.SetActive(sign != 0);
        row.mTransDeltaUp.SetActive(sign > 0);
        row.mTransDeltaDown.SetActive(sign < 0);
    }
}
