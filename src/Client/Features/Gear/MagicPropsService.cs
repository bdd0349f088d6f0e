using Buf;

namespace Halvost.Game;

/// <summary>The leader's magic weapons and armours. One is owned when it has a level.</summary>
public sealed partial class MagicPropsService : Singleton<MagicPropsService>
{
    public MagicPropsData MagicPropsData { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        MagicPropsData = login.MagicPropsData ?? new();
    }
}
