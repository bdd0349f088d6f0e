using Buf;

namespace Halvost.Game;

/// <summary>The pets that the player owns and uses. A pet is owned when it has a level.</summary>
public sealed partial class PetService : Singleton<PetService>
{
    public PetData PetData { get; private set; } = new();

    public void Init(S2CServerLogin login)
    {
        PetData = login.PetData ?? new();
    }
}
