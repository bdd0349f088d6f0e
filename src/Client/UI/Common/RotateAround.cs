namespace Halvost.UI;

/// <summary>Moves its node in a circle around another one, without turning it.</summary>
public sealed class RotateAround : Component, IUpdated
{
    public Node? aroundPoint { get; set; }

    /// <summary>Degrees a second, counterclockwise.</summary>
    public float angularSpeed { get; set; }

    public void Update()
    {
        if (aroundPoint is not { IsDestroyed: false } middle) return;
        var centre = middle.WorldPosition;
        var (sin, cos) = Math.SinCos(angularSpeed * Time.DeltaTime * Math.PI / 180);
        var way = Node.WorldPosition - centre;
        Node.WorldPosition = centre + new Vector2((float)(way.X * cos - way.Y * sin), (float)(way.X * sin + way.Y * cos));
        Node.Rotation = 0;
    }
}
