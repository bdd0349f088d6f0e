namespace Halvost.Game;

/// <summary>A finger for gallery entries that show what happens under one.</summary>
static class GalleryFinger
{
    public static Vector2 At(Node node) => Camera.Main!.WorldToScreen(node.WorldCenter);

    public static Task Tap(Node node) => Tap(At(node));

    public static async Task Tap(Vector2 at)
    {
        Input.Press(at);
        Input.Release(at);
        await Tasks.NextFrame();
    }

    /// <summary>Presses and moves there, and stays down.</summary>
    public static async Task Drag(Vector2 from, Vector2 to)
    {
        Input.Press(from);
        await Tasks.NextFrame();
        for (var i = 1; i <= 4; i++)
        {
            Input.Move(Vector2.Lerp(from, to, i / 4f));
            await Tasks.NextFrame();
        }
    }
}
