namespace Halvost.UI;

/// <summary>Levels, counts and prices as every window writes them, unless its feature has a way of its own.</summary>
public static class Amounts
{
    const int LevelText = 10001;

    /// <summary>What is counted has all its digits up to here.</summary>
    const int Countable = 1_000_000;

    const int RoomInCell = 10_000;

    /// <summary>"Lv.12"</summary>
    public static string Level(int level) => $"{L10nHelper.GetLanguage(LevelText)}.{level}";

    /// <summary>"1,280"; of gold, and of very many, "3.48C".</summary>
    public static string Of(PropsType type, BigInteger count) =>
        type == PropsType.Gold || BigInteger.Abs(count) >= Countable ? BigIntegerFormatter.AAFormat(count) : count.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>On the cell of an item, which has room for "9,999". Income that is a present is counted in hours.</summary>
    public static string InCell(PropsType type, BigInteger count) =>
        type == PropsType.IdleGold ? count.ToString(CultureInfo.InvariantCulture) + TimeHelper.GetLanguageHours()
        : count >= RoomInCell ? BigIntegerFormatter.AAFormat(count)
        : Of(type, count);

    /// <summary>"20%"; nothing for what is certain.</summary>
    /// <param name="possibility">In ten-thousandths.</param>
    public static string Chance(int possibility) => possibility >= 10_000 ? "" : string.Create(CultureInfo.InvariantCulture, $"{possibility / 100m:0.##}%");

    /// <summary>A price of the kit's <c>Price</c>, red when the player cannot pay it.</summary>
    public static void ShowPrice(this Text label, PropsType type, BigInteger price, BigInteger owned)
    {
        label.Value = Of(type, price);
        label.Color = owned >= price ? Color.White : Palette.Costly;
    }

    /// <summary>The same with the picture of what is paid with.</summary>
    public static void ShowPrice(this Text label, Image icon, int itemId, BigInteger price)
    {
        var item = TableMgr.Tables.TbProps.Get(itemId);
        SpriteLoadHelper.LoadSprite(icon, item.Icon);
        label.ShowPrice(item.Type, price, DataMgr.Inst.GetPropsNum(itemId));
    }
}
