namespace Halvost.Tests.Config;

public class TableBytesTests
{
    static TableByteReader Reader(string hex) => new(Convert.FromHexString(hex.Replace(" ", "")));

    static string Written(Action<TableByteWriter> write)
    {
        var writer = new TableByteWriter();
        write(writer);
        return Convert.ToHexString(writer.ToArray());
    }

    [Theory]
    [InlineData("05", 5)]
    [InlineData("7F", 127)]
    [InlineData("80 80", 128)]
    [InlineData("81 2C", 300)]
    [InlineData("BF FF", 16383)]
    [InlineData("C0 40 00", 16384)]
    [InlineData("DF FF FF", (1 << 21) - 1)]
    [InlineData("E0 20 00 00", 1 << 21)]
    [InlineData("EF FF FF FF", (1 << 28) - 1)]
    [InlineData("F0 10 00 00 00", 1 << 28)]
    [InlineData("F0 FF FF FF FF", -1)]
    [InlineData("F0 80 00 00 00", int.MinValue)]
    public void IntegersTakeTheShortestForm(string hex, int value)
    {
        var reader = Reader(hex);
        Assert.Equal(value, reader.ReadInt());
        Assert.Equal(0, reader.Size);
        Assert.Equal(hex.Replace(" ", ""), Written(w => w.WriteInt(value)));
        if (value >= 0)
        {
            Assert.Equal(value, Reader(Written(w => w.WriteLong(value))).ReadLong());
        }
    }

    [Theory]
    [InlineData("7F", 127)]
    [InlineData("F0 10 00 00 00", 1L << 28)]
    [InlineData("F7 FF FF FF FF", (1L << 35) - 1)]
    [InlineData("F8 08 00 00 00 00", 1L << 35)]
    [InlineData("F8 FF FF FF FF FF", (1L << 40) - 1)]
    [InlineData("FD FF FF FF FF FF FF", (1L << 49) - 1)]
    [InlineData("FE 02 00 00 00 00 00 00", 1L << 49)]
    [InlineData("FF 01 00 00 00 00 00 00 00", 1L << 56)]
    [InlineData("FF FF FF FF FF FF FF FF FF", -1)]
    public void LongsTakeTheShortestForm(string hex, long value)
    {
        var reader = Reader(hex);
        Assert.Equal(value, reader.ReadLong());
        Assert.Equal(0, reader.Size);
        Assert.Equal(hex.Replace(" ", ""), Written(w => w.WriteLong(value)));
    }

    [Fact]
    public void OtherValuesHaveTheirPlace()
    {
        // The low bits of the first byte of a full 32-bit number mean nothing.
        Assert.Equal(-1, Reader("FF FF FF FF FF").ReadInt());
        Assert.Equal("0000C03F", Written(w => w.WriteFloat(1.5f)));
        Assert.Equal("026162", Written(w => w.WriteString("ab")));
        Assert.Equal("0431303030", Written(w => w.WriteBigInteger(1000)));
        Assert.Equal("05812C", Written(new Interval { Min = 5, Max = 300 }.Write));

        var reader = Reader("0000C03F 02 00 04 31303030 05812C 0000C03F 00000040");
        Assert.Equal(1.5f, reader.ReadFloat());
        Assert.True(reader.ReadBool());
        Assert.Equal("", reader.ReadString());
        Assert.Equal(1000, reader.ReadBigInteger());
        var interval = new Interval(reader);
        Assert.Equal((5, 300), (interval.Min, interval.Max));
        Assert.Equal(new Vector2(1.5f, 2), reader.ReadVector2());
        Assert.Equal(0, reader.Size);
    }

    [Theory]
    [InlineData("")]
    [InlineData("80")]
    [InlineData("F0 00 00 00")]
    [InlineData("05 61 62 63")] // as a string
    public void DataThatEndsEarlyIsAnError(string hex)
    {
        var reader = Reader(hex);
        Assert.Throws<TableFormatError>(() => reader.ReadString());
        Assert.Throws<TableFormatError>(() => Reader(hex.Length > 8 ? "FF 00" : hex).ReadLong());
    }

    [Theory]
    [InlineData("64 01 02")] // a hundred elements in two bytes
    [InlineData("F0 FF FF FF FF")]
    public void CountsThatCannotBeAreErrors(string hex) => Assert.Throws<TableFormatError>(() => Reader(hex).ReadCount());

    [Theory]
    [InlineData("1000", "1000")]
    [InlineData("+1000", "1000")]
    [InlineData("-0", "0")]
    [InlineData("1e3", "1000")]
    [InlineData("1.5E+3", "1500")]
    [InlineData("2.50e1", "25")]
    [InlineData("12e2", "1200")]
    [InlineData("1200e-2", "12")]
    [InlineData("-7.0", "-7")]
    [InlineData("123456789012345678901234567890", "123456789012345678901234567890")]
    [InlineData("1.23456789012345678901e22", "12345678901234567890100")]
    [InlineData("1.5", null)]
    [InlineData("12e-1", null)]
    [InlineData("", null)]
    [InlineData("-", null)]
    [InlineData("e5", null)]
    [InlineData("1e", null)]
    [InlineData(".5e1", null)]
    [InlineData("1.", null)]
    [InlineData("1,000", null)]
    [InlineData(" 1", null)]
    [InlineData("0x10", null)]
    [InlineData("1e999999999", null)] // would take all memory
    public void BigNumbersAreReadFromText(string text, string? expected)
    {
        if (expected == null)
            Assert.Contains($"\"{text}\"", Assert.Throws<FormatException>(() => ExternalTypeUtil.NewFromCfgBigInt(text)).Message);
        else
            Assert.Equal(BigInteger.Parse(expected, CultureInfo.InvariantCulture), ExternalTypeUtil.NewFromCfgBigInt(text));
    }
}
