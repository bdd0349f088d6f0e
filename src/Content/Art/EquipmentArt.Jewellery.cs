namespace Halvost.Content;

public static partial class EquipmentArt
{
    static void Ring(ArtPen pen, int shape, int step, Look look)
    {
        // The first five are as plain as what a beginner finds; later bands grow heavier.
        var width = 8 + Math.Min(shape, 4) + step * 0.4f;
        pen.Tube("M-27 14 a27 27 0 1 1 54 0 a27 27 0 1 1 -54 0 Z", look.Main, width)
            .Line("M-24 4 A26 26 0 0 1 -10 -10", "#ffffff", 3.5f, 0.75f)
            .Line("M8 39 A27 27 0 0 0 26 20", "#2b1e3f", width * 0.6f, 0.16f);
        if (step >= 2) pen.Disc(-27, 14, 4.5f, look.Trim, 3.5f, 0).Disc(27, 14, 4.5f, look.Trim, 3.5f, 0);
        switch (shape)
        {
            case 0:
                pen.Disc(0, -14, 9 + step, look.Jewel, 4.5f, 0.7f);
                break;
            case 1:
                pen.Body("M-19 -10 Q0 2 19 -10 L14 -20 H-14 Z", look.Trim, 4.5f, 0.6f);
                Stone(pen, -27, 16 + step, look);
                break;
            case 2:
                pen.Disc(0, -20, 18 + step * 0.5f, look.Trim, 4.5f, 0.8f).Disc(0, -20, 11.5f + step * 0.5f, look.Jewel, 4, 0.7f);
                for (var i = 0; i < 4; i++) pen.Disc(i % 2 == 0 ? -12 : 12, i < 2 ? -32 : -8, 3, look.Trim, 3, 0);
                break;
            case 3:
                pen.Body("M-22 -38 H22 L26 -18 L14 -2 H-14 L-26 -18 Z", look.Trim, 4.5f, 0.8f)
                    .Body("M-13 -31 H13 L16 -18 L9 -9 H-9 L-16 -18 Z", look.Jewel, 4, 0.7f).Flat("M-12 -30 H0 L-8 -10 L-15 -18 Z", "#ffffff", 0.4f);
                break;
            case 4:
                pen.Body("M0 2 Q-34 -16 -26 -34 Q-14 -48 0 -32 Q14 -48 26 -34 Q34 -16 0 2 Z", look.Trim, 4.5f, 0.8f)
                    .Body("M0 -8 Q-21 -20 -17 -30 Q-9 -38 0 -24 Q9 -38 17 -30 Q21 -20 0 -8 Z", look.Jewel, 4, 0.6f);
                break;
            case 5:
                pen.Body("M-24 -4 L-32 -34 L-15 -22 L0 -46 L15 -22 L32 -34 L24 -4 Q0 6 -24 -4 Z", look.Trim, 4.5f, 0.9f);
                Jewel(pen, 0, -18, 10, look);
                pen.Disc(-16, -12, 4, look.Jewel, 3, 0).Disc(16, -12, 4, look.Jewel, 3, 0);
                break;
            default:
                pen.Pair("M8 -10 Q26 -18 32 -44 Q44 -34 42 -20 L47 -21 Q42 -2 10 0 Z", look.Trim, 4.5f, 0.8f);
                Stone(pen, -25, 19, look);
                break;
        }
        if (step >= 4) pen.Spark(0, -26, 7);
    }

    /// <summary>A brilliant seen from the side.</summary>
    static void Stone(ArtPen pen, float y, float r, Look look) =>
        pen.Body($"M{-r * 0.6f} {y - r * 0.75f} H{r * 0.6f} L{r} {y - r * 0.15f} L0 {y + r} L{-r} {y - r * 0.15f} Z", look.Jewel, 4.5f, 0.7f)
            .Line($"M{-r * 0.9f} {y - r * 0.15f} H{r * 0.9f}", "#ffffff", 2.2f, 0.8f)
            .Flat($"M{-r * 0.5f} {y - r * 0.7f} H0 L{-r * 0.4f} {y - r * 0.15f} H{-r * 0.9f} Z", "#ffffff", 0.45f);

    static void Necklace(ArtPen pen, int shape, int step, Look look)
    {
        const string cord = "M-36 -42 Q-30 6 0 8 Q30 6 36 -42";
        pen.Tube(cord, shape == 0 ? look.Hold : look.Trim, 4.5f + shape * 0.4f);
        if (shape is 2 or 5 || step >= 3)
            foreach (var (x, y) in ((float, float)[])[(-33, -26), (-26, -9), (-14, 3), (14, 3), (26, -9), (33, -26)])
                pen.Disc(x, y, shape == 2 ? 6.5f : 5, shape == 2 ? "pearl" : look.Jewel, 3.8f, 0.4f);
        else pen.Line("M-33 -28 L-31 -20 M-26 -10 L-21 -4 M33 -28 L31 -20 M26 -10 L21 -4", "#2b1e3f", 3.5f, 0.55f);
        switch (shape)
        {
            case 0:
                if (step < 2) pen.Body("M-10 4 Q0 0 10 4 Q10 30 0 42 Q-10 30 -10 4 Z", look.Main).Line("M-5 12 Q-5 22 -1 30", "#ffffff", 3, 0.6f);
                else pen.Disc(0, 22, 16, look.Main).Disc(0, 22, 7, look.Jewel, 4, 0.5f);
                break;
            case 1:
                pen.Body("M0 2 L18 22 L0 46 L-18 22 Z", look.Trim, 4.5f, 0.8f);
                Jewel(pen, 0, 23, 11 + step * 0.4f, look);
                break;
            case 2:
                pen.Body("M0 0 Q22 24 18 34 A18 15 0 0 1 -18 34 Q-22 24 0 0 Z", look.Main).Line("M-9 30 Q-8 39 1 41", "#ffffff", 4, 0.75f);
                if (step >= 1) pen.Body("M-12 2 H12 L7 14 H-7 Z", look.Trim, 4, 0.5f);
                break;
            case 3:
                pen.Body("M0 46 Q-33 26 -25 10 Q-13 -4 0 11 Q13 -4 25 10 Q33 26 0 46 Z", look.Trim)
                    .Body("M0 36 Q-21 22 -16 13 Q-8 6 0 18 Q8 6 16 13 Q21 22 0 36 Z", look.Main, 4, 0.6f);
                break;
            case 4:
                pen.Body(ArtPen.Star(0, 22, 28, 0.7f, 8 + step), look.Trim, 4.5f, 0.9f).Disc(0, 22, 14, look.Main, 4, 0.7f);
                if (step >= 1) Jewel(pen, 0, 22, 8, look);
                break;
            case 5:
                pen.Body("M-34 -6 Q0 24 34 -6 L28 18 L14 26 L0 48 L-14 26 L-28 18 Z", look.Trim, 4.5f, 0.9f);
                Jewel(pen, 0, 26, 11, look);
                Jewel(pen, -19, 12, 7, look);
                Jewel(pen, 19, 12, 7, look);
                break;
            default:
                pen.Pair("M6 18 Q24 14 33 -8 Q42 0 41 10 L47 8 Q45 22 37 24 L41 27 Q28 38 6 34 Z", look.Trim, 4.5f, 0.8f)
                    .Body("M0 0 L17 22 L0 48 L-17 22 Z", look.Main, 4.5f, 0.8f).Flat("M0 3 L-14 22 H0 Z", "#ffffff", 0.5f);
                if (step >= 2) Jewel(pen, 0, 24, 7, look);
                break;
        }
        if (step >= 2) pen.Disc(-36, -42, 5, look.Trim, 3.8f, 0).Disc(36, -42, 5, look.Trim, 3.8f, 0);
    }
}
