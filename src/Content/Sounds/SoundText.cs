using System.Text.RegularExpressions;

namespace Halvost.Content;

/// <summary>One sound or piece of music as it is written down: its own line and what stands indented below.</summary>
/// <param name="Name">As the game asks for it.</param>
public sealed record SoundText(string Name, string File, SoundLine Head, IReadOnlyList<SoundLine> Lines)
{
    public bool IsMusic => Head.Words[0] == "music";

    /// <summary>Changes exactly when the sound must be made again.</summary>
    public string Source => string.Join('\n', Lines.Prepend(Head).Select(l => l.Text));
}

/// <summary>Words, and settings like "vol=0.4".</summary>
public sealed partial class SoundLine
{
    readonly Dictionary<string, string> settings = [];

    public SoundLine(string place, string text)
    {
        (Place, Text) = (place, text);
        var words = new List<string>();
        foreach (var word in text.Split([' ', '\t'], StringSplitOptions.RemoveEmptyEntries))
        {
            var at = word.IndexOf('=');
            if (at > 0) settings[word[..at]] = word[(at + 1)..];
            else words.Add(word);
        }
        Words = words;
    }

    public string Place { get; }
    public string Text { get; }
    public IReadOnlyList<string> Words { get; }

    public FormatException Fault(string what) => new($"{Place}: {what}");

    public string Word(int i, string meaning) => i < Words.Count ? Words[i] : throw Fault($"the {meaning} is missing");

    public double Number(int i, string meaning) => Number(Word(i, meaning), meaning);

    public double Number(string setting, double otherwise) => settings.TryGetValue(setting, out var text) ? Number(text, setting) : otherwise;

    public string? Setting(string name) => settings.GetValueOrDefault(name);

    double Number(string text, string meaning) => double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var v) && double.IsFinite(v)
        ? v : throw Fault($"\"{text}\" is no number for the {meaning}");

    /// <summary>"A4", "F#5", "Bb3+12" or "800hz".</summary>
    public double Pitch(string text)
    {
        if (text.EndsWith("hz", StringComparison.Ordinal)) return Math.Max(10, Number(text[..^2], "pitch"));
        return 440 * Math.Pow(2, (Key(text) - 69) / 12.0);
    }

    /// <summary>Half tones, 60 for the C in the middle.</summary>
    public int Key(string text)
    {
        var m = NoteName().Match(text);
        if (!m.Success) throw Fault($"\"{text}\" is no note");
        var key = "C D EF G A B".IndexOf(m.Groups[1].Value, StringComparison.Ordinal) + 12 * (int.Parse(m.Groups[3].ValueSpan, CultureInfo.InvariantCulture) + 1);
        foreach (var sign in m.Groups[2].Value) key += sign == '#' ? 1 : -1;
        return key + (m.Groups[4].Success ? int.Parse(m.Groups[4].ValueSpan, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture) : 0);
    }

    [GeneratedRegex("^([A-G])([#b]*)([0-9])([+-][0-9]+)?$")]
    private static partial Regex NoteName();
}

/// <summary>Reads content/sounds/*.txt.</summary>
public static partial class SoundTexts
{
    public static List<SoundText> Read(string folder, List<string> faults)
    {
        var found = new List<SoundText>();
        if (!Directory.Exists(folder)) return found;
        foreach (var path in Directory.EnumerateFiles(folder, "*.txt").Order(StringComparer.Ordinal))
        {
            var file = $"content/sounds/{Path.GetFileName(path)}";
            string? head = null;
            var headPlace = "";
            var lines = new List<(string, string)>();
            void End()
            {
                if (head is null) return;
                try { found.AddRange(Expand(file, headPlace, head, lines)); }
                catch (FormatException e) { faults.Add(e.Message); }
                lines.Clear();
            }
            var number = 0;
            foreach (var written in File.ReadLines(path))
            {
                number++;
                var text = written.Split("//")[0].TrimEnd();
                if (text.Length == 0) continue;
                var place = $"{file}({number})";
                if (text.StartsWith("sound ", StringComparison.Ordinal) || text.StartsWith("music ", StringComparison.Ordinal))
                {
                    End();
                    (head, headPlace) = (text, place);
                }
                else if (head is null) faults.Add($"{place}: \"sound NAME\" or \"music NAME\" was expected");
                else lines.Add((place, text.Trim()));
            }
            End();
        }
        foreach (var twice in found.GroupBy(s => s.Name).Where(g => g.Count() > 1))
            faults.Add($"{twice.Last().Head.Place}: the sound {twice.Key} is there already, in {twice.First().Head.Place}");
        return found;
    }

    /// <summary>"sound Merge{1..8} notes=C5,D5" stands for one sound a number; $ is its note.</summary>
    static IEnumerable<SoundText> Expand(string file, string place, string head, List<(string Place, string Text)> lines)
    {
        var first = new SoundLine(place, head);
        if (first.Words.Count != 2) throw first.Fault("one name was expected");
        var name = first.Words[1];
        var range = Range().Match(name);
        if (!range.Success) return [new(name, file, first, [.. lines.Select(l => new SoundLine(l.Place, l.Text))])];
        var (from, to) = (int.Parse(range.Groups[1].ValueSpan, CultureInfo.InvariantCulture), int.Parse(range.Groups[2].ValueSpan, CultureInfo.InvariantCulture));
        var notes = (first.Setting("notes") ?? "").Split(',');
        if (notes.Length != to - from + 1) throw first.Fault($"notes= must name {to - from + 1} notes");
        return [.. Enumerable.Range(from, to - from + 1).Select(n => new SoundText(name.Replace(range.Value, $"{n}"), file, first,
            [.. lines.Select(l => new SoundLine(l.Place, l.Text.Replace("$", notes[n - from])))]))];
    }

    [GeneratedRegex(@"\{(\d+)\.\.(\d+)\}")]
    private static partial Regex Range();
}
