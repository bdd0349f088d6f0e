namespace Halvost.Rules;

/// <summary>Heroes, outfits and decorations are needed only once. Each further one turns into gems, wherever it comes from.</summary>
public static class Keepsakes
{
    public const int Gems = 500;

    public static bool IsOne(CfgProps item) => item.Type is PropsType.Leader or PropsType.LeaderSkin or PropsType.Head or PropsType.HeadBox or PropsType.PlayerTitle;
}
