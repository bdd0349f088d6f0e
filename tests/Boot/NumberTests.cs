namespace Halvost.Tests.Boot;

public class NumberTests
{
    public NumberTests() => GameEngine.Reset();

    static BigInteger Number(string text)
    {
        var parts = text.Split('e');
        return BigInteger.Parse(parts[0]) * (parts.Length > 1 ? BigInteger.Pow(10, int.Parse(parts[1], null)) : 1);
    }

    [Theory]
    [InlineData("0", "0")]
    [InlineData("999", "999")]
    [InlineData("1000", "1A")]
    [InlineData("1005", "1A")]
    [InlineData("1050", "1.05A")]
    [InlineData("1999", "1.99A")]
    [InlineData("9999", "9.99A")]
    [InlineData("10500", "10.5A")]
    [InlineData("100000", "100A")]
    [InlineData("100500", "100.5A")]
    [InlineData("123456", "123.45A")]
    [InlineData("999999", "999.99A")]
    [InlineData("1000000", "1B")]
    [InlineData("15e8", "1.5C")]
    [InlineData("1e78", "1Z")]
    [InlineData("1e80", "100Z")]
    [InlineData("1e81", "1AA")]
    [InlineData("15e83", "1.5AB")]
    [InlineData("1e159", "1BA")]
    [InlineData("123e2108", "12.3AAA")]
    public void BigNumbersAreCutToAFewDigitsAndReadBack(string number, string text)
    {
        var value = Number(number);
        Assert.Equal(text, BigIntegerFormatter.AAFormat(value));
        if (value > 0)
            Assert.Equal("-" + text, BigIntegerFormatter.AAFormat(-value));
        Assert.Equal(text, BigIntegerFormatter.AAFormat(BigIntegerFormatter.ParseAAFormat2BInt(text)));
    }

    [Theory]
    [InlineData(" -12 ", "-12")]
    [InlineData("12345678901234567890123", "12345678901234567890123")]
    [InlineData("1.99B", "1990000")]
    [InlineData("1.234A", "1234")]
    [InlineData("1.23AB", "123e82")]
    [InlineData("", "0")]
    [InlineData("1.5", "0")]
    [InlineData("1,5A", "0")]
    [InlineData("-1.5A", "0")]
    [InlineData("A", "0")]
    [InlineData(".A", "0")]
    [InlineData("1.2.3A", "0")]
    [InlineData("1Ab", "0")]
    [InlineData("1ZZZZZZZZZ", "0")]
    public void TextsOfTheServerAreReadAndOthersGiveZero(string text, string number) =>
        Assert.Equal(Number(number), BigIntegerFormatter.ParseAAFormat2BInt(text));

    [Fact]
    public void PercentagesAndScientificTexts()
    {
        Assert.Equal(["12.34", "12", "0.05", "123.45", "-0.5"], new[] { 1234, 1200, 5, 12345, -50 }.Select(v => BigIntegerFormatter.AAFormatPercent(v)));
        Assert.Equal(["999", "1.000e3", "1.234e4"], new[] { 999, 1000, 12345 }.Select(v => BigIntegerFormatter.FormatScientific(v)));
    }

    [Fact]
    public void StatsAreWrittenByTheirKind()
    {
        TableMgr.Use(new TableRows().Add(new CfgStats { StatsType = StatsType.HPR, IsRatio = true }).ToTables());
        Assert.Equal("12.5%", StatsValueFormatter.Format(StatsType.HPR, 1250));
        Assert.Equal("1.50", StatsValueFormatter.Format(StatsType.ASPD, 15000));
        Assert.Equal("120", StatsValueFormatter.Format(StatsType.BattleTimeLimit, 1200000));
        Assert.Equal("1.2A", StatsValueFormatter.Format(StatsType.ATK, 1200));
    }
}
