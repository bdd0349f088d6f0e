namespace Halvost.Boot;

/// <summary>Texts that are part of the program itself, there before any content is.</summary>
static class BootText
{
    /// <summary>As it stands in the file.</summary>
    public static string Read(string name)
    {
        using var stream = typeof(BootText).Assembly.GetManifestResourceStream($"boot/{name}.txt")
            ?? throw new FileNotFoundException($"The game was built without its text {name}");
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd();
    }
}
