namespace Halvost.UI;

public static class UnitStyleExt
{
    /// <summary>Shows the unit's figure, standing idle.</summary>
    /// <param name="skin">None: the style's own.</param>
    public static void SetSpine(this CfgUnitStyle style, FigureGraphic figure, string? skin = null, bool flipX = false, Action? onLoaded = null) =>
        figure.Load(style.ResPath, skin ?? style.Skin, () =>
        {
            figure.FigureScale = new(flipX ? -style.Scale : style.Scale, Math.Abs(style.Scale));
            onLoaded?.Invoke();
        });
}
