using Buf;

namespace Halvost.Game;

/// <summary>The levels of the mastery trees.</summary>
public sealed partial class MasteryService : Singleton<MasteryService>
{
    public MasteryData MasteryData { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        MasteryData = login.MasteryData ?? new();
    }
}
