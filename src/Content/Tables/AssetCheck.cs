using System.Reflection;

namespace Halvost.Content.Tables;

/// <summary>Pictures, figures, effects and sounds that tables name and nobody has made.</summary>
sealed class AssetCheck
{
    readonly HashSet<string> sprites, figures, effects, sounds;
    readonly SortedDictionary<string, TableRecordBase> missing = new(StringComparer.Ordinal);

    AssetCheck(string content)
    {
        sprites = new ArtStep(EquipmentArt.All()).NamesOf(content);
        // A figure's parts are sprites "figure/hero/knight/head".
        figures = [.. sprites.Where(s => s.StartsWith("figure/", StringComparison.Ordinal)).Select(s => string.Join('/', s.Split('/')[1..3]))];
        effects = [.. Words(content, "effects", "effect")];
        sounds = [.. Words(content, "sounds", "sound", "music")];
    }

    /// <returns>A line for each, at the first row that names it.</returns>
    public static IEnumerable<string> Run(TableRows rows, string content)
    {
        var check = new AssetCheck(content);
        foreach (var (file, _, _) in Cfg.Tables.Files)
        {
            foreach (var row in rows.Of(file))
                check.Look(row, row);
        }

        return check.missing.Select(m => $"{TableBuilder.Place(m.Value)}: {TableCheck.NameOf(m.Value)}: there is no \"{m.Key}\"");
    }

    void Look(TableRecordBase row, TableRecordBase record)
    {
        if (record is CfgUnitStyle style)
            Need(row, figures, $"{style.ResPath}/{style.Skin}");
        if (record is CfgBullet { Skin.Length: > 0 } runner)
            Need(row, figures, $"{runner.ResPath}/{runner.Skin}");
        if (record is CfgLeaderSkin skin)
            Need(row, figures, $"hero/{skin.SkinName}");
        foreach (var field in TableCheck.Fields(record.GetType()))
        {
            var value = field.GetValue(record)!;
            if (field.IsDefined(typeof(AssetAttribute)))
            {
                foreach (var path in TableCheck.Parts(value).OfType<string>().Where(p => p.Length > 0))
                    Look(row, record, field.Name, path);
            }

            foreach (var inner in TableCheck.Parts(value).OfType<TableRecordBase>())
                Look(row, inner);
        }
    }

    void Look(TableRecordBase row, TableRecordBase record, string field, string path)
    {
        // Figures are looked up with their skins, and a skill's view is code.
        if ((record, field) is (CfgUnitStyle, nameof(CfgUnitStyle.ResPath)) or (CfgSkill, nameof(CfgSkill.ResPath)) || record is CfgBullet { Skin.Length: > 0 } && field == nameof(CfgBullet.ResPath))
            return;
        if (record is CfgSound)
            Need(row, sounds, path);
        else if (path.StartsWith("effect/", StringComparison.Ordinal))
            Need(row, effects, path["effect/".Length..]);
        else
            // What leaders hold is a picture for each level.
            Need(row, sprites, field == nameof(CfgCommon.LeaderEquipmentsPaths) ? path + "-1" : path.Split('@')[0]);
    }

    void Need(TableRecordBase row, HashSet<string> known, string name)
    {
        if (!known.Contains(name))
            missing.TryAdd(name, row);
    }

    /// <summary>What follows one of the key words at the start of a line; "a{1..3}" stands for three.</summary>
    static IEnumerable<string> Words(string content, string folder, params string[] keys) =>
        Directory.EnumerateFiles(Path.Combine(content, folder), "*.txt").SelectMany(File.ReadLines).Select(line => line.Split(' '))
            .Where(words => words.Length > 1 && keys.Contains(words[0])).SelectMany(words => ArtStep.Numbered(words[1]));
}
