namespace Cfg;

public static class ExternalTypeUtil
{
    /// <summary>A number of so many digits is a mistake, or an attempt to eat all memory.</summary>
    const int MaxExponent = 5000;

    /// <summary>
    /// A whole number as tables and messages spell it: sign, digits, a point, an exponent ("1.5e3" is
    /// 1500), nothing else. Throws <see cref="FormatException"/> with the text.
    /// </summary>
    public static BigInteger NewFromCfgBigInt(string text) =>
        TryParse(text, out var value) ? value : throw new FormatException($"not a whole number: \"{(text.Length > 100 ? text[..100] : text)}\"");

    public static bool TryParse(ReadOnlySpan<char> text, out BigInteger value)
    {
        value = default;
        var exponent = 0;
        var e = text.IndexOfAny('e', 'E');
        if (e >= 0)
        {
            if (!int.TryParse(text[(e + 1)..], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out exponent)
                || exponent is > MaxExponent or < -MaxExponent)
                return false;
            text = text[..e];
        }

        var negative = text is ['-', ..];
        if (text is ['-' or '+', ..])
            text = text[1..];
        var point = text.IndexOf('.');
        var whole = point < 0 ? text : text[..point];
        var fraction = point < 0 ? default : text[(point + 1)..];
        if (whole.IsEmpty || (point >= 0 && fraction.IsEmpty) || whole.ContainsAnyExceptInRange('0', '9') || fraction.ContainsAnyExceptInRange('0', '9'))
            return false;

        fraction = fraction.TrimEnd('0');
        var scale = exponent - fraction.Length;
        if (!fraction.IsEmpty && scale < 0)
            return false;
        value = long.TryParse(whole, NumberStyles.None, CultureInfo.InvariantCulture, out var small) && fraction.IsEmpty
            ? small
            : BigInteger.Parse(string.Concat(whole, fraction), NumberStyles.None, CultureInfo.InvariantCulture);
        if (scale > 0)
        {
            value *= BigInteger.Pow(10, scale);
        }
        else if (scale < 0)
        {
            value = BigInteger.DivRem(value, BigInteger.Pow(10, -scale), out var rest);
            if (!rest.IsZero)
                return false;
        }

        if (negative)
            value = -value;
        return true;
    }
}
