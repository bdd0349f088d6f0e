namespace Halvost.Engine;

/// <summary>Children one after the other.</summary>
public abstract class LineLayout : LayoutGroup
{
    public float Spacing { get; set => Set(ref field, value); }

    /// <summary>Children in reversed order.</summary>
    public bool Reverse { get; set => Set(ref field, value); }

    /// <summary>Children share the length equally.</summary>
    public bool Expand { get; set => Set(ref field, value); }

    /// <summary>Children fill the breadth.</summary>
    public bool Stretch { get; set => Set(ref field, value); }

    protected abstract int Axis { get; }

    internal override Extent Measure(int axis)
    {
        float min = 0, preferred = 0;
        var count = 0;
        foreach (var child in Node)
        {
            if (!Counts(child)) continue;
            var e = Layout.Measure(child, axis);
            count++;
            if (axis == Axis) (min, preferred) = (min + e.Min, preferred + e.Preferred);
            else (min, preferred) = (Math.Max(min, e.Min), Math.Max(preferred, e.Preferred));
        }
        var more = Paddings(axis) + (axis == Axis && count > 1 ? Spacing * (count - 1) : 0);
        return new(min + more, preferred + more);
    }

    internal override void Arrange(int axis)
    {
        if (axis == Axis) ArrangeAlong(axis); else ArrangeAcross(axis);
    }

    void ArrangeAcross(int axis)
    {
        var inner = Inner(axis);
        foreach (var child in Node)
        {
            if (!Counts(child)) continue;
            var e = Layout.Measure(child, axis);
            var size = Stretch || e.Flexible > 0 ? e.Limit(Math.Max(inner, e.Min)) : Math.Clamp(inner, e.Min, Math.Max(e.Min, e.Preferred));
            // A bubble whose words had to wrap is no wider than its longest line.
            if (axis == 0 && !Stretch && size < e.Preferred) size = Layout.Tighten(child, size);
            Layout.Place(child, axis, Before(axis) + (inner - size) * AlignAlong(axis), size);
        }
    }

    void ArrangeAlong(int axis)
    {
        float min = 0, preferred = 0, flexible = 0;
        var count = 0;
        foreach (var child in Node)
        {
            if (!Counts(child)) continue;
            var e = Layout.Measure(child, axis);
            (min, preferred, flexible) = (min + e.Min, preferred + e.Preferred, flexible + e.Flexible);
            count++;
        }
        if (count == 0) return;
        var inner = Inner(axis) - Spacing * (count - 1);
        var left = inner - preferred;
        var at = Before(axis);
        if (!Expand && flexible <= 0 && left > 0) at += left * AlignAlong(axis);
        else if (!Expand && inner < min) at += (inner - min) * AlignAlong(axis);
        // Between the least and the wanted length all give way by the same part of their leeway.
        var yield = left < 0 && preferred > min ? Math.Clamp((preferred - inner) / (preferred - min), 0, 1) : 0;
        for (var i = 0; i < Node.ChildCount; i++)
        {
            var child = Node[Reverse ? Node.ChildCount - 1 - i : i];
            if (!Counts(child)) continue;
            var e = Layout.Measure(child, axis);
            var size = Expand ? Math.Max(0, inner / count) : e.Preferred - (e.Preferred - e.Min) * yield;
            if (!Expand && left > 0 && flexible > 0) size = e.Limit(size + left * e.Flexible / flexible);
            Layout.Place(child, axis, at, size);
            at += size + Spacing;
        }
    }
}

public sealed class HorizontalLayout : LineLayout
{
    protected override int Axis => 0;
}

public sealed class VerticalLayout : LineLayout
{
    protected override int Axis => 1;
}
