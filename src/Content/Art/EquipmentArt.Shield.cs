namespace Halvost.Content;

public static partial class EquipmentArt
{
    static void Shield(ArtPen pen, int shape, int step, Look look)
    {
        switch (shape)
        {
            case 0:
                pen.Disc(0, 0, 38, look.Trim).Disc(0, 0, 27, look.Main, 4, 0.8f)
                    .Line("M-10 -23 V23 M10 -23 V23", "#2b1e3f", 3, 0.3f);
                for (var i = 0; i < 4 + step; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * 2 * MathF.PI / (4 + step));
                    pen.Disc(32.5f * sin, -32.5f * cos, 2.4f, "#fff6e0", 2, 0);
                }
                pen.Disc(0, 0, 10, look.Trim, 4.5f, 0.6f);
                if (step >= 2) Jewel(pen, 0, 0, 6, look);
                return;
            case 1:
                Face(pen, "M-36 -36 Q0 -50 36 -36 Q40 14 0 46 Q-40 14 -36 -36 Z", "M-25 -27 Q0 -36 25 -27 Q27 9 0 32 Q-27 9 -25 -27 Z", look);
                pen.Flat("M0 -32 Q14 -32 25 -27 Q27 9 0 32 Z", "#2b1e3f", 0.16f);
                break;
            case 2:
                Face(pen, "M0 -46 Q20 -34 38 -36 Q36 20 0 48 Q-36 20 -38 -36 Q-20 -34 0 -46 Z", "M0 -34 Q14 -26 27 -25 Q24 14 0 34 Q-24 14 -27 -25 Q-14 -26 0 -34 Z", look);
                pen.Flat("M-5 -32 H5 V31 H-5 Z M-26 -9 H26 V1 H-26 Z", "#ffffff", 0.35f);
                break;
            case 3:
                Face(pen, "M-24 -46 H24 L38 -30 V28 L24 46 H-24 L-38 28 V-30 Z", "M-19 -35 H19 L27 -25 V23 L19 35 H-19 L-27 23 V-25 Z", look);
                pen.Line("M-27 -10 L0 6 L27 -10 M-27 8 L0 24 L27 8", "#ffffff", 4, 0.4f);
                break;
            case 4:
                pen.Pair("M20 -30 Q40 -34 47 -44 Q49 -22 40 -8 Q44 -8 46 -10 Q42 12 22 20 Z", look.Trim, 4.5f, 0.8f);
                Face(pen, "M-28 -38 Q0 -48 28 -38 Q32 12 0 44 Q-32 12 -28 -38 Z", "M-18 -29 Q0 -35 18 -29 Q20 8 0 29 Q-20 8 -18 -29 Z", look);
                break;
            case 5:
                pen.Body(ArtPen.Star(0, 0, 47, 0.72f, 8), look.Trim).Disc(0, 0, 28, look.Main, 4.5f)
                    .Line("M-19 -10 A22 22 0 0 1 2 -21", "#ffffff", 4, 0.55f);
                break;
            default:
                pen.Pair("M14 -24 Q34 -30 44 -46 Q50 -26 44 -14 L49 -14 Q46 4 38 8 L42 11 Q32 26 14 26 Z", look.Trim, 4.5f, 0.8f);
                Face(pen, "M0 -48 L13 -36 L30 -36 Q32 14 0 47 Q-32 14 -30 -36 L-13 -36 Z", "M0 -34 L9 -26 H20 Q20 10 0 31 Q-20 10 -20 -26 H-9 Z", look);
                break;
        }
        Emblem(pen, shape, step, look);
    }

    static void Face(ArtPen pen, string rim, string face, Look look) => pen.Body(rim, look.Trim).Body(face, look.Main, 4, 0.8f);

    static void Emblem(ArtPen pen, int shape, int step, Look look)
    {
        var y = shape is 3 or 5 ? 0 : -4;
        switch (step)
        {
            case 0: pen.Disc(0, y, 7, look.Trim, 4, 0.5f); break;
            case 1: Jewel(pen, 0, y, 11, look); break;
            case 2: pen.Body(ArtPen.Star(0, y, 16), look.Jewel, 4, 0.5f); break;
            case 3: pen.Body(ArtPen.Star(0, y, 19, 0.5f, 4), look.Trim, 4, 0.5f); Jewel(pen, 0, y, 7, look); break;
            default:
                pen.Body($"M-16 {y + 12} L-19 {y - 10} L-8 {y - 1} L0 {y - 16} L8 {y - 1} L19 {y - 10} L16 {y + 12} Z", look.Jewel, 4, 0.6f)
                    .Disc(0, y + 4, 4, look.Trim, 3, 0).Disc(-9, y + 5, 2.2f, look.Trim, 2.5f, 0).Disc(9, y + 5, 2.2f, look.Trim, 2.5f, 0);
                break;
        }
    }
}
