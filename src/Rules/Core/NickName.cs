using System.Text;

namespace Halvost.Rules;

/// <summary>What a player may call himself.</summary>
public static class NickName
{
    /// <summary>Characters as one sees them: a composed letter or an emoji counts once.</summary>
    public const int MaxLength = 12;

    // A character as one sees it can consist of any number of code units.
    const int maxUnits = 4 * MaxLength;

    /// <summary>The name without the blanks around it, or null when nobody may be called that. Markup would show in every list.</summary>
    public static string? Check(string typed)
    {
        var name = typed.Trim();
        if (name.Length is 0 or > maxUnits || new StringInfo(name).LengthInTextElements > MaxLength) return null;
        foreach (var c in name)
            if (c is '<' or '>' or '{' or '}' || char.IsControl(c) || CharUnicodeInfo.GetUnicodeCategory(c) is UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator or UnicodeCategory.PrivateUse)
                return null;
        return name.EnumerateRunes().Any(IsSeen) ? name : null;
    }

    /// <summary>Some letters are as empty as a blank.</summary>
    static bool IsSeen(Rune rune) => rune.Value is not (0x115F or 0x1160 or 0x2800 or 0x3164 or 0xFFA0)
        && Rune.GetUnicodeCategory(rune) is not (UnicodeCategory.Format or UnicodeCategory.SpaceSeparator or UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.OtherNotAssigned);
}
