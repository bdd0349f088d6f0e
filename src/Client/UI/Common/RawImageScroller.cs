namespace Halvost.UI;

/// <summary>Lets the picture of the raw image beside it pass by.</summary>
public sealed class RawImageScroller : Component, IUpdated
{
    /// <summary>Pictures a second.</summary>
    public Vector2 Speed { get; set; }

    public void Update()
    {
        if (Node.Get<RawImage>() is not { } image) return;
        var uv = image.UvRect;
        var step = Speed * (float)Time.DeltaTime;
        // Whole pictures are taken off, or the numbers would lose their fineness after hours.
        image.UvRect = image.Repeat ? uv with { X = (uv.X + step.X) % 1, Y = (uv.Y + step.Y) % 1 } : uv with { X = uv.X + step.X, Y = uv.Y + step.Y };
    }
}
