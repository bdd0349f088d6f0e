namespace Halvost.Rules;

/// <summary>
/// Big numbers as players read them: a few digits and letters that count powers of 1000 (A thousand, B million, ... Z, AA),
/// cut and never rounded up. Server and client exchange such numbers as texts, which <see cref="ParseAAFormat2BInt"/> reads.
/// </summary>
public static class BigIntegerFormatter
{
    // Beyond it a suffix stands for more digits than any number of the game; a hostile text must not cost memory.
    const int maxSuffixLength = 3;

    public static string AAFormat(BigInteger value) => FormatWithSuffix(value);

    public static string FormatWithSuffix(BigInteger value)
    {
        Span<char> digits = stackalloc char[512];
        var isNegative = value.Sign < 0;
        return BigInteger.Abs(value).TryFormat(digits, out var length, default, CultureInfo.InvariantCulture)
            ? Format(digits[..length], isNegative)
            : Format(BigInteger.Abs(value).ToString(CultureInfo.InvariantCulture), isNegative);
    }

    /// <param name="digits">Of a number that is not negative.</param>
    public static string FormatNumberWithSuffixString(string digits) => Format(digits, isNegative: false);

    static string Format(ReadOnlySpan<char> digits, bool isNegative)
    {
        Span<char> text = stackalloc char[16];
        var length = 0;
        if (isNegative)
            text[length++] = '-';
        if (digits.Length < 4)
            return string.Concat(text[..length], digits);

        var head = (digits.Length - 1) % 3 + 1;
        digits[..head].CopyTo(text[length..]);
        length += head;
        var decimals = digits.Slice(head, 2).TrimEnd('0');
        if (decimals.Length > 0)
        {
            text[length++] = '.';
            decimals.CopyTo(text[length..]);
            length += decimals.Length;
        }
        return string.Concat(text[..length], GetSuffixString((digits.Length - 1) / 3));
    }

    public static string GetSuffixForNumber(int index) => index < 1 ? "" : GetSuffixString(index);

    /// <summary>The letters of an index from 1: A to Z, AA, AB and so on.</summary>
    public static string GetSuffixString(int index)
    {
        Span<char> letters = stackalloc char[8];
        var first = letters.Length;
        for (; index > 0; index = (index - 1) / 26)
            letters[--first] = (char)('A' + (index - 1) % 26);
        return letters[first..].ToString();
    }

    public static string AAFormatPercent(BigInteger value) => FormatPercent(value);

    /// <summary>Ten-thousandths as a percentage, without its sign.</summary>
    public static string FormatPercent(BigInteger value) => ((int)value / 100f).ToString("0.##", CultureInfo.InvariantCulture);

    public static string FormatScientific(BigInteger value) =>
        value.Sign < 0
            ? "-" + FormatNumberScientificString(BigInteger.Abs(value).ToString(CultureInfo.InvariantCulture))
            : FormatNumberScientificString(value.ToString(CultureInfo.InvariantCulture));

    public static string FormatNumberScientificString(string digits) =>
        digits.Length < 4 ? digits : string.Create(CultureInfo.InvariantCulture, $"{digits[0]}.{digits.AsSpan(1, 3)}e{digits.Length - 1}");

    /// <summary>Reads plain integers of any length and what <see cref="AAFormat"/> writes; 0 for everything else.</summary>
    public static BigInteger ParseAAFormat2BInt(string text)
    {
        if (long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number))
            return number;
        var letters = text.AsSpan().IndexOfAnyInRange('A', 'Z');
        var mantissa = letters < 0 ? text : text.AsSpan(0, letters);
        if (mantissa.IsEmpty || mantissa.ContainsAnyExcept("0123456789."))
            return 0;
        if (letters < 0)
            return mantissa.Contains('.') ? 0 : BigInteger.Parse(mantissa, NumberStyles.None, CultureInfo.InvariantCulture);

        var suffix = text.AsSpan(letters);
        if (suffix.Length > maxSuffixLength || suffix.ContainsAnyExceptInRange('A', 'Z'))
            return 0;
        var group = 0;
        foreach (var letter in suffix)
            group = group * 26 + (letter - 'A' + 1);

        var point = mantissa.IndexOf('.');
        var decimals = point < 0 ? 0 : mantissa.Length - point - 1;
        if (decimals > 3 || point >= 0 && mantissa[(point + 1)..].Contains('.') || mantissa.Length == 1 && point == 0)
            return 0;
        var digits = point < 0 ? mantissa.ToString() : string.Concat(mantissa[..point], mantissa[(point + 1)..]);
        return BigInteger.Parse(digits, NumberStyles.None, CultureInfo.InvariantCulture) * BigInteger.Pow(10, 3 * group - decimals);
    }

    public static bool IsDot(char c) => c == '.';
    public static bool IsNumber(char c) => char.IsAsciiDigit(c);
    public static bool IsUpperCase(char c) => char.IsAsciiLetterUpper(c);
    public static bool IsValidChar(char c) => IsDot(c) || IsNumber(c) || IsUpperCase(c);
}
