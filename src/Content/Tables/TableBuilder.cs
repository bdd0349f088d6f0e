using System.Diagnostics;

namespace Halvost.Content.Tables;

/// <summary>Turns the rows of content/tables and the texts of content/texts into the files that the game loads.</summary>
public sealed class TableBuilder
{
    readonly List<string> faults = [];

    /// <param name="content">The content folder.</param>
    public TableBuilder(string content)
    {
        foreach (var source in GameData.Sources)
            try
            {
                source.AddTo(Rows);
            }
            catch (Exception e)
            {
                faults.Add($"{Place(e) ?? source.GetType().Name}: {e.Message}");
            }

        foreach (var path in Directory.EnumerateFiles(Path.Combine(content, "texts"), "*.csv").Order(StringComparer.Ordinal))
            Rows.Add(TextFile.Read(path, $"content/texts/{Path.GetFileName(path)}", faults));
        Blank = Rows.FillOneRowTables();
    }

    public TableRows Rows { get; } = new();

    /// <summary>Lines like a compiler's.</summary>
    public IReadOnlyList<string> Faults => faults;

    /// <summary>Tables that must have a row and have none yet: the game starts with an empty one.</summary>
    public IReadOnlyList<string> Blank { get; }

    /// <summary>Writes the files that are new or changed and gives their number.</summary>
    public int Build(string outputFolder)
    {
        Directory.CreateDirectory(outputFolder);
        var changed = 0;
        foreach (var (file, _, _) in Cfg.Tables.Files)
        {
            var path = Path.Combine(outputFolder, file + ".bytes");
            var bytes = Rows.ToFile(file);
            if (File.Exists(path) && bytes.AsSpan().SequenceEqual(File.ReadAllBytes(path)))
                continue;
            File.WriteAllBytes(path, bytes);
            changed++;
        }

        return changed;
    }

    /// <summary>Where a row was written: "content/tables/Battle/Stats.cs:12".</summary>
    public static string Place(TableRecordBase row) => Place(row.SourceFile ?? "?", row.SourceLine);

    static string Place(string file, int line)
    {
        file = file.Replace('\\', '/');
        return $"{file[(file.LastIndexOf("/content/", StringComparison.Ordinal) + 1)..]}:{line}";
    }

    /// <summary>The line of the tables at which it happened.</summary>
    static string? Place(Exception e) =>
        new StackTrace(e, fNeedFileInfo: true).GetFrames().Select(frame => Place(frame.GetFileName() ?? "", frame.GetFileLineNumber())).FirstOrDefault(place => place.StartsWith("content/", StringComparison.Ordinal));
}
