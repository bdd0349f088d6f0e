namespace Halvost.Content;

public static partial class EquipmentArt
{
    /// <summary>Upright around the origin, from -62 (tip) to 54 (pommel); the hand is at y = 32.</summary>
    static void Weapon(ArtPen pen, int shape, int step, Look look)
    {
        switch (shape)
        {
            case < 0:
                pen.Body("M-7 46 Q-10 0 -3 -40 Q4 -48 9 -38 Q11 0 8 46 Q0 52 -7 46 Z", "timber")
                    .Body("M7 -16 Q18 -20 20 -32 Q24 -34 26 -28 Q24 -12 8 -4 Z", "timber", 4.5f, 0.6f)
                    .Line("M-1 -28 V-6 M3 8 V30", "#7a4526", 3, 0.5f).Body("M-6 -36 Q-20 -40 -20 -52 Q-6 -54 -2 -40 Z", "leaf", 4, 0.5f);
                return;
            case 0:
                Blade(pen, step switch
                {
                    0 => "M0 -46 Q13 -42 12 -24 L10 16 H-10 L-12 -24 Q-13 -42 0 -46 Z",
                    1 => "M3 -50 L14 -35 L10 -22 L15 -8 L10 16 H-10 L-14 -2 L-10 -16 L-14 -34 Z",
                    _ => "M0 -50 L13 -34 L11 16 H-11 L-13 -34 Z",
                }, "M0 -36 V8", step, look);
                pen.Body(step < 2 ? "M-20 13 H20 V24 H-20 Z" : "M-25 12 Q-27 25 -18 25 H18 Q27 25 25 12 L10 15 H-10 Z", look.Trim, 4.5f, 0.7f);
                break;
            case 1:
                Blade(pen, "M0 -61 L10 -46 L9 14 H-9 L-10 -46 Z", "M0 -46 V6", step, look);
                pen.Body("M-29 6 Q-26 24 0 24 Q26 24 29 6 Q16 14 0 13 Q-16 14 -29 6 Z", look.Trim, 4.5f, 0.7f);
                if (step >= 2) pen.Pair("M12 14 L24 -6 L27 10 Z", look.Trim, 4, 0.5f);
                break;
            case 2:
                Blade(pen, "M-9 16 Q-17 -22 12 -58 Q26 -62 25 -46 Q14 -18 12 16 Z", "M3 8 Q0 -22 17 -48", step, look);
                pen.Body("M-22 12 H22 Q24 24 14 24 H-12 Q-26 24 -22 12 Z", look.Trim, 4.5f, 0.7f)
                    .Tube("M18 20 Q26 36 8 48", look.Trim, 5, 4);
                if (step >= 2) pen.Body("M-14 -6 L-26 -14 L-13 -22 Z", look.Trim, 4, 0.5f);
                break;
            case 3:
                pen.Body("M-5.500 -54 Q0 -60 5.500 -54 V48 H-5.500 Z", look.Hold, 5, 0.7f);
                if (step < 2) pen.Body("M-5 -36 L-24 -30 L-5 -20 Z", look.Trim, 4.5f, 0.6f);
                else pen.Body("M-5 -42 Q-24 -60 -39 -42 Q-46 -22 -34 -2 Q-22 -14 -5 -14 Z", look.Main);
                pen.Body("M5 -42 Q24 -60 39 -42 Q46 -22 34 -2 Q22 -14 5 -14 Z", look.Main)
                    .Line("M33 -42 Q38 -24 32 -10", "#ffffff", 3.5f, 0.7f)
                    .Body("M-10 -44 H10 V-12 H-10 Z", look.Trim, 4.5f, 0.7f);
                Jewel(pen, 0, -28, step >= 1 ? 6.5f : 4, look);
                if (step >= 4) pen.Body("M0 -66 L8 -50 H-8 Z", look.Trim, 4.5f, 0.6f);
                pen.Disc(0, 49, 7, look.Trim, 4.5f, 0.5f);
                return;
            case 4:
                pen.Body("M-5 -20 H5 V52 H-5 Z", look.Hold, 5, 0.7f);
                if (step >= 2) pen.Pair("M4 -8 Q24 -10 26 -40 Q34 -18 26 -4 Q16 6 4 6 Z", look.Trim, 4.5f, 0.7f);
                Blade(pen, "M0 -64 Q17 -44 15 -30 Q12 -16 7 -8 H-7 Q-12 -16 -15 -30 Q-17 -44 0 -64 Z", "M0 -50 V-18", step, look);
                pen.Body("M-10 -9 H10 L8 6 H-8 Z", look.Trim, 4.5f, 0.7f);
                if (step >= 1) pen.Body("M-4 8 Q-22 14 -16 34 Q-8 26 0 10 Z", look.Jewel, 4, 0.5f);
                pen.Disc(0, 52, 6, look.Trim, 4.5f, 0.5f);
                return;
            case 5:
                Blade(pen, "M0 -62 L19 -45 L13 -28 L20 -12 L14 14 H-14 L-20 -12 L-13 -28 L-19 -45 Z", "M0 -44 V4", step, look);
                pen.Flat("M0 -56 L14 -44 L9 -28 L15 -12 L10 12 H0 Z", "#2b1e3f", 0.13f)
                    .Body("M-30 8 L-22 26 H22 L30 8 L12 14 H-12 Z", look.Trim, 4.5f, 0.7f);
                if (step >= 2) pen.Pair("M16 4 L34 -10 L30 8 Z", look.Jewel, 4, 0.5f);
                break;
            default:
                Blade(pen, "M0 -64 L14 -46 Q7 -20 13 12 H-13 Q-7 -20 -14 -46 Z", "M0 -48 V2", step, look);
                pen.Pair("M0 12 Q16 2 20 -18 Q30 -12 30 -1 Q36 -2 39 -6 Q40 6 31 11 L35 12 Q27 24 0 25 Z", look.Trim, 4.5f, 0.7f);
                break;
        }
        pen.Body("M-5.500 24 H5.500 V44 H-5.500 Z", look.Hold, 4.5f, 0.6f).Line("M-4 31 L4 28 M-4 38 L4 35", "#2b1e3f", 2.5f, 0.5f)
            .Disc(0, 48, 7, look.Trim, 4.5f, 0.5f);
        if (step >= 1) Jewel(pen, 0, shape == 6 ? 16 : 18, shape == 6 ? 8.5f : 6, look);
    }

    static void Blade(ArtPen pen, string path, string groove, int step, Look look)
    {
        if (step >= 4) pen.Line(path, "#ffffff", 13, 0.45f);
        pen.Body(path, look.Main).Line(groove, "#ffffff", 3.5f, 0.75f);
        if (step >= 3) pen.Line(groove, look.Jewel, 5).Line(groove, "#ffffff", 1.6f, 0.8f);
    }

    /// <summary>A cut stone standing on its tip.</summary>
    static void Jewel(ArtPen pen, float x, float y, float r, Look look) =>
        pen.Body($"M{x} {y - r} L{x + r} {y} L{x} {y + r} L{x - r} {y} Z", look.Jewel, 3.5f, 0)
            .Flat($"M{x} {y - r * 0.8f} V{y} H{x - r * 0.8f} Z", "#ffffff", 0.6f);
}
