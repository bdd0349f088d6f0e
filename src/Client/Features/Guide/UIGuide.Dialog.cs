namespace Halvost.UI;

// What the guide says.
public sealed partial class UIGuide
{
    const float Aside = 65, GuiderAside = 240, GuiderHeight = -100, TextAside = 26, MoreAside = 226;
    const string Rest = "idle";

    /// <param name="p">Dark or not, height, side, figure, animation, how often, text.</param>
    /// <param name="canTap">A tap anywhere goes on.</param>
    void SetDialog(CfgGuideStep step, List<string> p, bool isDark, bool canTap)
    {
        static int Number(string text) => int.Parse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);
        var (height, side, figure, animation, count, text) = (Number(p[1]), Number(p[2]), p[3].Split('/'), p[4], Number(p[5]), Number(p[6]));

        Comps.mTransDialogMask.SetActive(isDark);
        Comps.mOBtnDialogMask.Node.SetActive(canTap);
        Comps.mTransMore.SetActive(canTap);
        Comps.mTransMore.AnchoredPosition = new(side == 0 ? MoreAside : -MoreAside, Comps.mTransMore.AnchoredPosition.Y);
        Comps.mDAnimDialogRange.Node.AnchoredPosition = new(0, height);
        Comps.mRectDialogBg.AnchoredPosition = new(side == 0 ? Aside : -Aside, 0);
        Comps.mRectGuider.AnchoredPosition = new(side == 0 ? -GuiderAside : GuiderAside, GuiderHeight);
        // Beside the guide, who stands half in front of it.
        Comps.mTmpDialog.Node.AnchoredPosition = new(side == 0 ? TextAside : -TextAside, 0);
        Comps.mTmpDialog.Value = L10nHelper.Text(text);
        var guider = Comps.mSpineGuider;
        guider.FigureScale = new Vector2(side == 1 ? -1 : 1, 1);
        guider.Load(figure[0], figure.Length > 1 ? figure[1] : "", () =>
        {
            if (!steps.Contains(step)) return;
            Comps.mTransDialog.SetActive(true);
            Comps.mDAnimDialogRange.Restart();
            guider.SetAnimation(0, animation, count < 1);
            for (var i = 1; i < count; i++) guider.AddAnimation(0, animation, false);
            if (count > 0) guider.AddAnimation(0, Rest, true);
        });
    }
}
