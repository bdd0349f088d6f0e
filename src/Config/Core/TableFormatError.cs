namespace Cfg;

/// <summary>The bytes of a table are not what its records ask for.</summary>
public sealed class TableFormatError(string message = "unexpected end of data") : Exception(message);

/// <summary>A table could not be loaded; says which one and where.</summary>
public sealed class TableLoadError(string fileName, int row, Exception cause)
    : Exception(row < 0 ? $"table {fileName}: {cause.Message}" : $"table {fileName}, row {row}: {cause.Message}", cause)
{
    public string FileName { get; } = fileName;
}
