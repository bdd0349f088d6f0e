using System.Text;

namespace Halvost.Content.Tables;

/// <summary>
/// Texts of the game as comma-separated values: id, zh, en, ko. A cell in quotation marks may hold commas;
/// a line break in a text is written as \n.
/// </summary>
public static class TextFile
{
    const string Header = "id,zh,en,ko";

    /// <param name="faults">Gets a line for everything that is wrong; those texts are left out.</param>
    public static IEnumerable<CfgLocalization> Read(string path, string name, List<string> faults)
    {
        var lines = File.ReadAllLines(path);
        if (lines is not [Header, ..])
            faults.Add($"{name}:1: the first line must be \"{Header}\"");
        for (var i = 1; i < lines.Length; i++)
        {
            if (lines[i].Length == 0)
                continue;
            if (Cells(lines[i]) is not [var id, var chinese, var english, var korean])
                faults.Add($"{name}:{i + 1}: not four cells");
            else if (!int.TryParse(id, NumberStyles.None, CultureInfo.InvariantCulture, out var number) || number == 0)
                faults.Add($"{name}:{i + 1}: \"{id}\" is no text id");
            else
                yield return new CfgLocalization(path, i + 1) { Id = number, Chinese = chinese, English = english, Korean = korean };
        }
    }

    static List<string> Cells(string line)
    {
        var cells = new List<string>();
        var cell = new StringBuilder();
        var quoted = false;
        for (var i = 0; i < line.Length; i++)
        {
            if (line[i] == '"' && quoted && i + 1 < line.Length && line[i + 1] == '"')
                cell.Append(line[i++]);
            else if (line[i] == '"')
                quoted = !quoted;
            else if (line[i] == ',' && !quoted)
                End();
            else
                cell.Append(line[i]);
        }

        End();
        return cells;

        void End()
        {
            cells.Add(cell.ToString());
            cell.Clear();
        }
    }
}
