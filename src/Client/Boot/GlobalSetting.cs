namespace Halvost.Game;

/// <summary>What is fixed for a build. The version is read once, at the start.</summary>
public static class GlobalSetting
{
    public static string AppVersion { get; set; } = "1.0.0";

    /// <summary>Developer runs show more and allow more.</summary>
    public static bool DevMode { get; set; }
}
