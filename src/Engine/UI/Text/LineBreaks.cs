namespace Halvost.Engine;

/// <summary>
/// Where a line may end: after spaces, and between Chinese or Japanese signs except where a mark would stand at the
/// wrong end. Korean keeps its words.
/// </summary>
static class LineBreaks
{
    // Closing marks, small kana and the long vowel never begin a line; opening ones never end it.
    const string NeverFirst = "!%),.:;?]}¢°·’”†‡›℃∶、。〃々〆〕〗〞﹚﹜！＂％＇），．：；？］｜｝～》」』】〉…‥—ー・ヽヾゝゞぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ";
    const string NeverLast = "$([{£¥‘“‹〈《「『【〔〖〝﹙﹛＄（．［｛￡￥";

    public static bool Allowed(in Letter before, in Letter next)
    {
        if (next.IsSpace) return false;
        if (before.IsSpace) return true;
        if (!IsSign(before) && !IsSign(next)) return false;
        return !Contains(NeverFirst, next) && !Contains(NeverLast, before);
    }

    static bool Contains(string marks, in Letter l) => l.Sprite is null && l.Rune <= char.MaxValue && marks.Contains((char)l.Rune);

    static bool IsSign(in Letter l) => l.Sprite is not null || l.Rune is
        (>= 0x2E80 and <= 0x312F) or (>= 0x3190 and <= 0x9FFF) or (>= 0xF900 and <= 0xFAFF) or
        (>= 0xFE30 and <= 0xFE4F) or (>= 0xFF00 and <= 0xFFEF) or (>= 0x1F300 and <= 0x1FAFF) or (>= 0x20000 and <= 0x3FFFF);
}
