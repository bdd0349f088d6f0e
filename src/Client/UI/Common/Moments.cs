namespace Halvost.UI;

/// <summary>The kit's <c>Moment</c>.</summary>
static class Moments
{
    /// <summary>Its button ends it, and as soon as that is there, a touch anywhere.</summary>
    public static void Ends(this UIButtonSuper button, Action end)
    {
        button.onClick = end;
        button.Node.Parent!.Parent!.Find("Dark")!.Add(new Button
        {
            Gives = false, onClick = () =>
            {
                if (button.Node.IsActive) end();
            },
        });
    }
}
