namespace Halvost.Engine;

/// <summary>One thing in a line: a rune, or a sprite where <see cref="Sprite"/> is set.</summary>
struct Letter
{
    public int Rune;

    /// <summary>Where it begins in the text.</summary>
    public int Char;
    public Sprite? Sprite;
    public Color Color;
    public bool HasColor;
    public FontWeight Weight;

    /// <summary>Type size as a factor of the label's.</summary>
    public float Size;

    /// <summary>Width in type sizes of the label.</summary>
    public float Width;

    /// <summary>Pen in canvas units from the upper left corner of the rectangle, y down.</summary>
    public float X, Y;

    public readonly bool IsSpace => Sprite is null && (Rune == ' ' || Rune == 0x3000);
}

struct TextLine
{
    public int First, End;

    /// <summary>In type sizes; spaces at the end do not count.</summary>
    public float Width, Ascent, Descent;
}

/// <summary>
/// The letters of a text and their lines, measured in type sizes, so that one reading serves every size. Its memory is
/// used again for the next text.
/// </summary>
sealed partial class TextBody
{
    /// <summary>Takes no room. After "&lt;" it keeps a tag from being one.</summary>
    public const char Joiner = '\u2060';

    char[] chars = [];
    int length;
    Letter[] letters = [];
    TextLine[] lines = [];
    float brokenAt = -1;

    public bool IsParsed;
    public int Count { get; private set; }
    public int LineCount { get; private set; }
    public Span<Letter> Letters => letters.AsSpan(0, Count);
    public Span<TextLine> Lines => lines.AsSpan(0, LineCount);
    public int Length => length;

    /// <summary>Of the longest line that nobody broke.</summary>
    public float NaturalWidth { get; private set; }

    /// <summary>Of all lines as last broken.</summary>
    public float Height { get; private set; }

    public bool Is(ReadOnlySpan<char> text) => text.SequenceEqual(chars.AsSpan(0, length));

    public void Set(ReadOnlySpan<char> text)
    {
        if (chars.Length < text.Length) chars = new char[Math.Max(16, text.Length * 3 / 2)];
        text.CopyTo(chars);
        length = text.Length;
    }

    public override string ToString() => new(chars, 0, length);

    public void Parse(FontWeight weight, float fontSize, bool rich, bool onlySprites)
    {
        IsParsed = true;
        Count = 0;
        brokenAt = -1;
        var text = chars.AsSpan(0, length);
        var style = new TagStyle(weight, fontSize);
        var source = Glyphs.Source;
        for (var i = 0; i < text.Length;)
        {
            int start = i, rune = text[i++];
            if (rune == '<' && rich && style.Read(text, ref i, onlySprites, out var made))
            {
                if (made == TagResult.Break) Add(new() { Rune = '\n', Char = start, Size = style.Size, Weight = style.Weight });
                else if (made == TagResult.Sprite) AddSprite(style, start);
                continue;
            }
            if (char.IsHighSurrogate((char)rune) && i < text.Length && char.IsLowSurrogate(text[i])) rune = char.ConvertToUtf32((char)rune, text[i++]);
            else if (char.IsSurrogate((char)rune)) rune = 0xFFFD;
            if (rune is '\r' or (>= 0x200B and <= 0x200D) or Joiner or 0xFE0F or 0xFEFF) continue;
            if (rune == '\t') rune = ' ';
            var width = rune == '\n' ? 0 : source.Measure(rune, style.Weight).Advance * style.Size;
            Add(new() { Rune = rune, Char = start, Size = style.Size, Width = width, Weight = style.Weight, Color = style.Color, HasColor = style.HasColor });
        }
        NaturalWidth = 0;
        float line = 0, spaces = 0;
        foreach (ref var l in Letters)
        {
            if (l.Rune == '\n') line = spaces = 0;
            else if (l.IsSpace) spaces += l.Width;
            else
            {
                line += spaces + l.Width;
                spaces = 0;
                if (line > NaturalWidth) NaturalWidth = line;
            }
        }
    }

    void AddSprite(in TagStyle style, int start)
    {
        if (Text.InlineSprite?.Invoke(style.Sprite) is not { } sprite) return;
        // A little taller than the letters, as wide as its shape asks.
        var size = style.Size * 1.15f;
        Add(new() { Rune = 0xFFFC, Char = start, Sprite = sprite, Size = size, Width = size * sprite.Size.X / Math.Max(1, sprite.Size.Y), Weight = style.Weight });
    }

    void Add(in Letter letter)
    {
        if (Count == letters.Length) Array.Resize(ref letters, Math.Max(16, Count * 2));
        letters[Count++] = letter;
    }

    void AddLine(int first, int end, FontWeight weight, float spacing)
    {
        if (LineCount == lines.Length) Array.Resize(ref lines, Math.Max(4, LineCount * 2));
        ref var line = ref lines[LineCount++];
        line = new() { First = first, End = end };
        var metrics = Glyphs.Source.Font(weight);
        var tallest = 0f;
        float spaces = 0;
        for (var i = first; i < end; i++)
        {
            ref var l = ref letters[i];
            if (l.Size > tallest) tallest = l.Size;
            if (l.IsSpace) spaces += l.Width;
            else if (l.Rune != '\n')
            {
                line.Width += spaces + l.Width;
                spaces = 0;
            }
        }
        if (tallest == 0) tallest = 1;
        // Extra distance lies half above and half below, so a single line stays in the middle.
        var extra = (metrics.Ascent + metrics.Descent) * (spacing - 1) * tallest / 2;
        (line.Ascent, line.Descent) = (metrics.Ascent * tallest + extra, metrics.Descent * tallest + extra);
        Height += line.Ascent + line.Descent;
    }

    /// <summary>A word is longer than the lines.</summary>
    public bool CutsWords { get; private set; }

    /// <summary>Makes the lines for a width in type sizes.</summary>
    public void Break(float limit, FontWeight weight, float spacing)
    {
        if (limit == brokenAt) return;
        brokenAt = limit;
        CutsWords = false;
        LineCount = 0;
        Height = 0;
        int first = 0, opening = 0;
        float width = 0;
        for (var i = 0; i < Count; i++)
        {
            ref var l = ref letters[i];
            if (l.Rune == '\n')
            {
                AddLine(first, i, weight, spacing);
                first = opening = i + 1;
                width = 0;
                continue;
            }
            if (i > first && LineBreaks.Allowed(letters[i - 1], l)) opening = i;
            width += l.Width;
            if (l.IsSpace || width <= limit || i == first) continue;
            // Back to the last good place; a word longer than the line is cut where it ends.
            var at = opening > first ? opening : i;
            CutsWords |= opening <= first;
            AddLine(first, at, weight, spacing);
            first = opening = at;
            width = 0;
            for (var k = at; k <= i; k++) width += letters[k].Width;
        }
        AddLine(first, Count, weight, spacing);
    }

    /// <summary>Ends a line early so that this much room is left at its end.</summary>
    public void Cut(int line, float limit)
    {
        ref var l = ref lines[line];
        while (l.End > l.First && l.Width > limit)
        {
            l.End--;
            l.Width -= letters[l.End].Width;
        }
        while (l.End > l.First && letters[l.End - 1].IsSpace) l.Width -= letters[--l.End].Width;
        brokenAt = -1;
    }

    public void KeepLines(int count)
    {
        LineCount = Math.Min(LineCount, count);
        Height = 0;
        foreach (ref var l in Lines) Height += l.Ascent + l.Descent;
        brokenAt = -1;
    }
}
