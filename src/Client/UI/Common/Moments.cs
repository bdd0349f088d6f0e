namespace Halvost.UI;

/// <summary>Windows that tell what has happened, and have one way out.</summary>
static class Moments
{
    /// <summary>The button ends it, and as soon as that is there, a touch anywhere on the <c>Mask</c>.</summary>
    public static void Ends(this Button button, Action end)
    {
        button.onClick = end;
        Node? mask = null;
        for (var above = button.Node.Parent; mask is null; above = above!.Parent) mask = above!.Find("Mask");
        var anywhere = mask.Get<Button>() ?? mask.Add(new Button());
        anywhere.Gives = false;
        anywhere.onClick = () =>
        {
            if (button.Node.IsActive) end();
        };
    }
}
