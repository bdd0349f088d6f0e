using System.Runtime.CompilerServices;

namespace Halvost.Content.Tables;

/// <summary>A figure of content/figures as a fighter: how large its body is where it is drawn at full size.</summary>
readonly record struct Figure(string Rig, string Skin, int Height, int Width)
{
    public static Figure Hero(string skin) => new("hero", skin, 130, 84);
    public static Figure Blob(string skin, int height = 66) => new("blob", skin, height, 82);
    public static Figure Beast(string skin) => new("beast", skin, 98, 100);

    /// <summary>The unit with this look; sizes in the row grow with it.</summary>
    public CfgUnitStyle Style(int id, int name, float scale = 1, [CallerFilePath] string file = "", [CallerLineNumber] int line = 0) => new(file, line)
    {
        Id = id,
        Name = name,
        ShootPos = new(Width / 2, Height * 0.4f),
        // The body's height is the only size that the game does not scale itself.
        Height = (int)(Height * scale),
        ShadowSize = new(Width, Width * 0.3f),
        ShadowType = Rig == "blob" ? 2 : 0,
        Scale = scale,
        Skin = Skin,
        ResPath = Rig,
        HittedEffPos = new(0, Height * scale / 2),
        HittedEffPath = "effect/hit",
        DeathEffPath = "effect/death",
    };
}
