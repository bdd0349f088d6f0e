namespace Halvost.Game;

/// <summary>What is fixed for a build.</summary>
public static class GlobalSetting
{
    /// <summary>Developer runs end on a battle alone instead of logging in.</summary>
    public static bool IsDevMode { get; set; }

    /// <summary>Address of the server that new content comes from.</summary>
    public static string CDN { get; set; } = "http://127.0.0.1:8080";

    public static string PackageName { get; set; } = "MainPackage";

    /// <summary>Of the text that ships with the game and says its version, and of the one on the content server.</summary>
    public static string VersionFileName { get; set; } = "Version";

    /// <summary>Three numbers with dots. Read once, at the start, and kept as it stands in the file.</summary>
    public static string AppVersion { get; set; } = "1.0.0";
}
