namespace Halvost.UI;

/// <summary>What nobody has asked for, lessons and offers, comes when hands and screen are still.</summary>
public static class Stillness
{
    const double Seconds = 1.5;

    public static bool IsThere => Input.StillSeconds >= Seconds
        && UniWindowHelper.GetWindow<UIMain>() is not { IsAnnouncing: true }
        && UniWindowHelper.GetWindow<UIFloat>() is not { HasRewards: true };
}
