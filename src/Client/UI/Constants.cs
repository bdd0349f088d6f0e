namespace Halvost.UI;

/// <summary>Layers of windows, colours of tables, and names in the local store.</summary>
public static class Constants
{
    /// <summary>Home screen, merge board and the big feature pages.</summary>
    public const int UIBottomOrder = 0;
    /// <summary>The tab bar and windows that sit on it.</summary>
    public const int UIMiddleBottomOrder = 5000;
    /// <summary>Ordinary feature windows and popups.</summary>
    public const int UIMiddleOrder = 10000;
    /// <summary>Info popups, ad prompts, scenes over the pages.</summary>
    public const int UIMiddleTopOrder = 15000;
    /// <summary>Float, tips, waiting.</summary>
    public const int UITopOrder = 18000;
    public const int UIGuide = 21000;
    public const int UITest = 25000;

    /// <summary>By rarity, the first one for Common 1.</summary>
    public static readonly Color[] RarityColors =
    [
        new(0.8f, 0.7882354f, 0.7333333f), new(0.7058824f, 0.8745099f, 0.4352942f), new(0.1529412f, 0.7294118f, 0.9215687f),
        new(0.9215687f, 0.1529412f, 0.9137256f), new(0.9803922f, 0.5607843f, 0.1529412f), new(0.3372549f, 0.9254903f, 0.682353f),
        new(0.9294118f, 0.2705882f, 0.2705882f),
    ];

    /// <summary>The same for words on paper, without an outline.</summary>
    public static readonly Color[] RarityInks = [.. new[] { "#857a66", "#55901a", "#0e7fbd", "#b816b6", "#cf5f08", "#0e9465", "#c92f2f" }.Select(Color.Parse)];

    public static readonly Dictionary<Quality, Color> QualityColors = new()
    {
        [Quality.F] = new(1, 1, 0.94509804f),
        [Quality.E] = new(0.7176471f, 0.56078434f, 0.43137255f),
        [Quality.D] = new(0.84705883f, 1, 0.5294118f),
        [Quality.C] = new(0.1764706f, 0.85882354f, 1),
        [Quality.B] = new(1, 0.16862746f, 1),
        [Quality.A] = new(1, 0.64705884f, 0.18431373f),
        [Quality.S] = new(0.39607844f, 1, 0.80784315f),
        [Quality.SS] = new(1, 0.30980393f, 0.30980393f),
    };

    public const string AuthKey = "AuthKey";
    public const string AuthTestKey = "AuthTestKey";
    public const string OpenShowed = "OpenShowed";
    public const string AutoSkillKey = "AutoSkillKey";
    public const string AutoCombineKey = "AutoCombineKey";
    public const string SelectStageIdKey = "SelectStageIdKey";
    public const string NextFailedTipsTime = "NextFailedTips";
    public const string NextBtnBossTips = "NextBtnBossTips";
    public const string ShowingBtnBossTips = "ShowingBtnBossTips";
    public const string NewLeaders = "NewLeaders";
    public const string NewLeaderSkins = "NewLeaderSkins";
    public const string NewPlayerDecos = "NewPlayerDecos";
}
