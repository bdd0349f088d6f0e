namespace Halvost.Engine;

public enum ImageType : byte { Simple, Sliced, Tiled, Filled }

public enum FillMethod : byte { Horizontal, Vertical, Radial }

/// <summary>
/// A sprite in the node's rectangle, or its colour alone while it has none. A sprite with a border is always cut in nine.
/// </summary>
public partial class Image : Graphic
{
    Sprite? sprite, overrideSprite;

    public Sprite? Sprite
    {
        get => sprite;
        set { sprite = value; Renewed(); }
    }

    /// <summary>Shown in place of <see cref="Sprite"/> while set.</summary>
    public Sprite? OverrideSprite
    {
        get => overrideSprite;
        set { overrideSprite = value; Renewed(); }
    }

    /// <summary>What is drawn.</summary>
    public Sprite? Shown => overrideSprite ?? sprite;

    public ImageType Type { get; set; }
    public FillMethod FillMethod { get; set; }
    public float FillAmount { get; set; } = 1;

    /// <summary>Where filling begins. Horizontal: 0 left, 1 right. Vertical: 0 bottom, 1 top. Radial: 0 bottom, 1 right, 2 top, 3 left.</summary>
    public int FillOrigin { get; set; }

    /// <summary>Direction of a radial filling.</summary>
    public bool Clockwise { get; set; } = true;

    /// <summary>Fits the sprite into the rectangle without distortion.</summary>
    public bool PreserveAspect { get; set; }

    /// <summary>Gives the node the sprite's own size.</summary>
    public void SetNativeSize()
    {
        if (Shown is { } s) Node.Size = s.Size;
    }

    void Renewed()
    {
        if (Node is { Fitter: not null } or { ContentSized: not 0 }) Layout.MarkDirty(Node);
    }
}
