namespace Halvost.Engine;

// What an input field asks: places of characters and characters at places, in own units.
public sealed partial class Text
{
    /// <summary>Moves the drawn text sideways.</summary>
    internal float Shift { get; set; }

    /// <summary>The next place for a cursor: pairs and sprites are not split.</summary>
    internal int NextStop(int at, int step)
    {
        Parse();
        var letters = body.Letters;
        if (step > 0)
        {
            foreach (ref var l in letters)
                if (l.Char > at) return l.Char;
            return body.Length;
        }
        for (var i = letters.Length - 1; i >= 0; i--)
            if (letters[i].Char < at) return letters[i].Char;
        return 0;
    }

    /// <summary>The upright line where a cursor stands before a character.</summary>
    internal RectF CaretAt(int at)
    {
        Arrange();
        var letters = body.Letters;
        var rect = Node.Rect;
        for (var n = 0; n < body.LineCount; n++)
        {
            ref var line = ref body.Lines[n];
            var last = n == body.LineCount - 1;
            // The sign that ends a line belongs to it; behind it begins the next.
            if (!last && body.Lines[n + 1].First is var next && next < letters.Length && letters[next].Char <= at) continue;
            if (!last && body.Lines[n + 1].First >= letters.Length && at > letters[line.End].Char) continue;
            var x = LineStart(line, rect.Width);
            for (var i = line.First; i < line.End && letters[i].Char < at; i++) x += letters[i].Width * shownSize;
            return new(rect.X + x, rect.Top - LineTop(n) - (line.Ascent + line.Descent) * shownSize, 0, (line.Ascent + line.Descent) * shownSize);
        }
        return new(rect.Center.X, rect.Center.Y - shownSize / 2, 0, shownSize);
    }

    internal int IndexAt(Vector2 point)
    {
        Arrange();
        var letters = body.Letters;
        var rect = Node.Rect;
        if (body.LineCount == 0) return 0;
        var n = 0;
        while (n < body.LineCount - 1 && rect.Top - LineTop(n + 1) > point.Y) n++;
        ref var line = ref body.Lines[n];
        var x = rect.X + LineStart(line, rect.Width) + Shift;
        for (var i = line.First; i < line.End; i++)
        {
            var width = letters[i].Width * shownSize;
            if (point.X < x + width / 2) return letters[i].Char;
            x += width;
        }
        return line.End < letters.Length ? letters[line.End].Char : body.Length;
    }

    internal void Select(int from, int to, List<RectF> into)
    {
        Arrange();
        var letters = body.Letters;
        var rect = Node.Rect;
        for (var n = 0; n < body.LineCount; n++)
        {
            ref var line = ref body.Lines[n];
            float x = LineStart(line, rect.Width), first = float.NaN;
            for (var i = line.First; i < line.End; i++)
            {
                if (letters[i].Char >= from && letters[i].Char < to && float.IsNaN(first)) first = x;
                if (letters[i].Char >= to) break;
                x += letters[i].Width * shownSize;
            }
            var height = (line.Ascent + line.Descent) * shownSize;
            if (!float.IsNaN(first) && x > first) into.Add(new(rect.X + first, rect.Top - LineTop(n) - height, x - first, height));
        }
    }

    float LineStart(in TextLine line, float width) => Align switch
    {
        TextAlign.Left => 0,
        TextAlign.Right => width - line.Width * shownSize,
        _ => (width - line.Width * shownSize) / 2,
    };

    float LineTop(int index)
    {
        var y = VAlign switch
        {
            TextVAlign.Top => 0,
            TextVAlign.Bottom => Node.Height - body.Height * shownSize,
            _ => (Node.Height - body.Height * shownSize) / 2,
        };
        for (var n = 0; n < index; n++) y += (body.Lines[n].Ascent + body.Lines[n].Descent) * shownSize;
        return y;
    }
}
