namespace Halvost.UI;

/// <summary>
/// Puts the sprite of a path into an image. All pictures lie in one package whose index is in memory, so a sprite is
/// there at once and none can come late; its pixels are read when it is first drawn.
/// </summary>
public static class SpriteLoadHelper
{
    const string Common = "Assets/Res/Textures/UI/Common/";

    static readonly string[] rarityNames = ["common", "common", "uncommon", "rare", "epic", "legendary", "mythic", "exotic"];
    static readonly string[] backgrounds = [.. rarityNames.Select(n => $"{Common}box_item_{n}.png")];
    static readonly string[] bareBackgrounds = [.. rarityNames.Select(n => $"kit/cell-bare-{n}")];
    static readonly string[] smallBackgrounds = [.. rarityNames.Select(n => $"{Common}box_item_{n}_r10.png")];
    static readonly string[] hexagons = [.. rarityNames.Select((_, i) => $"{Common}box_chain_hexagon_{Math.Max(1, i)}.png")];

    /// <summary>Null, with a word in the log, when no picture has that path.</summary>
    public static Sprite? Find(string path)
    {
        if (Templates.Sprites is null || path.Length == 0) return null;
        var sprite = Templates.Sprites(path);
        if (sprite is null) Log.Warn($"There is no sprite \"{path}\"");
        return sprite;
    }

    public static void LoadSprite(Image image, string path, bool setNativeSize = false)
    {
        image.Sprite = Find(path);
        image.Enabled = true;
        if (setNativeSize) image.SetNativeSize();
    }

    /// <summary>Shows it in front of the image's own sprite.</summary>
    public static void LoadOverrideSprite(Image image, string path, bool setNativeSize = false)
    {
        image.OverrideSprite = Find(path);
        image.Enabled = true;
        if (setNativeSize) image.SetNativeSize();
    }

    public static void LoadRarityBg(Image image, RarityType rarity) => LoadSprite(image, backgrounds[(int)rarity]);
    /// <summary>Its colour alone, without the points.</summary>
    public static void LoadBareBg(Image image, RarityType rarity) => LoadSprite(image, bareBackgrounds[(int)rarity]);
    public static void LoadRarityR10Bg(Image image, RarityType rarity) => LoadSprite(image, smallBackgrounds[(int)rarity]);
    /// <summary>A small badge for things that share a picture with others; none for the rest.</summary>
    public static void ShowKind(this Image badge, PropsType type)
    {
        var kind = type switch
        {
            PropsType.Weapon or PropsType.Armor or PropsType.Gear => "icon/gear",
            PropsType.Skill => "icon/skills",
            PropsType.Pet => "icon/pets",
            _ => null,
        };
        badge.Node.SetActive(kind is not null);
        if (kind is not null) LoadSprite(badge, kind);
    }

    public static void LoadStrategyRarity(Image image, RarityType rarity) => LoadSprite(image, hexagons[(int)rarity]);

    /// <summary>The letter of a leader.</summary>
    public static void LoadGrade(Image image, Quality quality) => LoadSprite(image, $"{Common}icon_grade_{quality}.png");
}
